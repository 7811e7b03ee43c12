#include "app/product/spy/config/SpyConfigHelp.h"

#include "app/utils/config/ContentTable.h"
#include "app/utils/config/TextTables.h"

namespace {

TextTables texts("spy");
const ContentTable<SpyShopPack> goldPacks("spy", "shopGold", &SpyShopPack::index);
const ContentTable<SpyShopPack> diamondPacks("spy", "shopDiamond", &SpyShopPack::index);
const ContentTable<GiftItem, FlowerGift> gifts("spy", "giftConfig", &GiftItem::sort);

} // namespace

const std::string& SpyConfigHelp::getTip(const std::string& key)
{
    return texts.get(key);
}
void SpyConfigHelp::clearConfig()
{
    texts.clear();
}

const std::vector<SpyShopPack>& SpyConfigHelp::getShopGoldList()
{
    return goldPacks.rows();
}
const std::vector<SpyShopPack>& SpyConfigHelp::getShopDiamondList()
{
    return diamondPacks.rows();
}

const std::vector<GiftItem>& SpyConfigHelp::getGiftConfig()
{
    return gifts.rows();
}
const GiftItem* SpyConfigHelp::getGiftById(int id)
{
    return gifts.find(id);
}
