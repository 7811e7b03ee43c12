#include "app/product/baloot/config/BalootConfigHelp.h"

#include "app/utils/config/LevelTable.h"
#include "app/utils/config/TextTables.h"

namespace {

TextTables texts("baloot", TextTables::Change::AfterClear);
const ContentTable<GiftItem> gifts("baloot", "BalootCartoon", &GiftItem::sort);
const LevelTable levels("baloot", LevelTable::SumExp::Ends);
const ContentTable<BalootShopPack> goldPacks("baloot", "shopGold", &BalootShopPack::index);
const ContentTable<BalootShopPack> diamondPacks("baloot", "shopDiamond", &BalootShopPack::index);
const ContentTable<GuideStep> guide("baloot", "guide");

// Chat messages name a phrase by its number in this list, from 1 on.
const std::vector<std::string> phrases{
    "ARE_YOU_CRAZY", "GOOD_LUCK", "GOOD_JOB", "THANKS",  "SORRY",        "OH_YEAH",   "WHAT_NOW",
    "OH_BOY",        "CHEERS",    "CONGRATS", "SUCCESS", "SEE_YOU_SOON", "HI",        "COME_ON",
    "HA_HA_HA",      "SURPRISE",  "HELLO",    "FAIL",    "RELAX",        "DUDE",      "CAPOT",
    "OH_WOW",        "NOOB",      "WE_DONE",  "ALMOST",  "WELL_PIAYED",  "I_DOUBT_IT"};

} // namespace

const std::string& BalootConfigHelp::getTip(const std::string& key)
{
    return texts.get(key);
}
void BalootConfigHelp::clearConfig()
{
    texts.clear();
}

const std::vector<GiftItem>& BalootConfigHelp::getCartoonConfig()
{
    return gifts.rows();
}
const GiftItem* BalootConfigHelp::getCartoonConfig(int id)
{
    return gifts.find(id);
}

LevelExp BalootConfigHelp::getCurExp(int experience)
{
    return levels.progress(experience);
}
int BalootConfigHelp::getDiamonds(int experience)
{
    return levels.above(experience).diamonds;
}
int BalootConfigHelp::getLevel(int experience)
{
    return levels.level(experience);
}
const std::vector<PlayerLevel>& BalootConfigHelp::getLevelConfig()
{
    return levels.rows();
}
const PlayerLevel& BalootConfigHelp::getLevelConfig(int experience)
{
    return levels.above(experience);
}

const std::vector<BalootShopPack>& BalootConfigHelp::getShopGoldList()
{
    return goldPacks.rows();
}
const std::vector<BalootShopPack>& BalootConfigHelp::getShopDiamondList()
{
    return diamondPacks.rows();
}

const std::vector<std::string>& BalootConfigHelp::getBalootChatInfo()
{
    return phrases;
}
const std::string& BalootConfigHelp::getBalootChatInfo(const RowId& number)
{
    return number.in(phrases);
}

const GuideStep* BalootConfigHelp::getGuideById(const RowId& step)
{
    return guide.find(step);
}
