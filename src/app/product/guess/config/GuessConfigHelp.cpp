#include "app/product/guess/config/GuessConfigHelp.h"

#include "app/utils/config/ContentTable.h"
#include "app/utils/config/TextTables.h"

namespace {

TextTables texts("guess");
const ContentTable<PenConfig> pens("guess", "penConfig", &PenConfig::id);
const ContentTable<PenColorConfig> penColors("guess", "penColorConfig", &PenColorConfig::id);
const ContentTable<PenConfig> erasers("guess", "eraserConfig", &PenConfig::id);
const ContentTable<PaletteColorConfig> backgrounds("guess", "paletteColorConfig", &PaletteColorConfig::id);
const ContentTable<GuessShopPack> goldPacks("guess", "shopGold", &GuessShopPack::index);
const ContentTable<GuessShopPack> diamondPacks("guess", "shopDiamond", &GuessShopPack::index);
const ContentTable<GiftItem, FlowerGift> gifts("guess", "giftConfig", &GiftItem::sort);

} // namespace

const std::string& GuessConfigHelp::getTip(const std::string& key)
{
    return texts.get(key);
}
const std::string& GuessConfigHelp::getTip(const std::string& key, const std::string& language)
{
    return texts.get(key, language);
}
void GuessConfigHelp::clearConfig()
{
    texts.clear();
}

const std::vector<PenConfig>& GuessConfigHelp::getPenConfig()
{
    return pens.rows();
}
const PenConfig* GuessConfigHelp::getPenConfigById(const RowId& id)
{
    return pens.find(id);
}
const std::vector<PenColorConfig>& GuessConfigHelp::getPenColorConfig()
{
    return penColors.rows();
}
const PenColorConfig* GuessConfigHelp::getPenColorConfigById(const RowId& id)
{
    return penColors.find(id);
}
const std::vector<PenConfig>& GuessConfigHelp::getEraserConfig()
{
    return erasers.rows();
}
const PenConfig* GuessConfigHelp::getEraserConfigById(const RowId& id)
{
    return erasers.find(id);
}
std::vector<const PaletteColorConfig*> GuessConfigHelp::getPaletteColorConfig(bool withDefault)
{
    return backgrounds.select([=](const PaletteColorConfig& background) { return withDefault || background.id != 0; });
}
const PaletteColorConfig* GuessConfigHelp::getPaletteColorConfigById(const RowId& id)
{
    return backgrounds.find(id);
}

const std::vector<GuessShopPack>& GuessConfigHelp::getShopGoldList()
{
    return goldPacks.rows();
}
const std::vector<GuessShopPack>& GuessConfigHelp::getShopDiamondList()
{
    return diamondPacks.rows();
}

const std::vector<GiftItem>& GuessConfigHelp::getGiftConfig()
{
    return gifts.rows();
}
const GiftItem* GuessConfigHelp::getGiftById(int id)
{
    return gifts.find(id);
}
