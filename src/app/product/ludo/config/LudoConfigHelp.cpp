#include "app/product/ludo/config/LudoConfigHelp.h"

#include "app/utils/config/ClientTexts.h"
#include "app/utils/config/LevelTable.h"

namespace {

struct ChatPhrase {
    std::string text = field("text").textKey();
};

const ContentTable<GiftItem> gifts("ludo", "GiftConfig", &GiftItem::sort);
const LevelTable levels("ludo", LevelTable::SumExp::Begins);
const ContentTable<LudoShopPack> goldPacks("ludo", "shopGold", &LudoShopPack::index);
const ContentTable<LudoShopPack> diamondPacks("ludo", "shopDiamond", &LudoShopPack::index);
const ContentTable<LudoBooster> boosters("ludo", "shopPhysical", &LudoBooster::index);
const ContentTable<GroupRank> rankPrizes("ludo", "groupRank");
const ContentTable<GroupRank> rankPoints("ludo", "groupRankPoint");
const ContentTable<DailyGift> dailyGifts("ludo", "dailyGift");
const ContentTable<ChatPhrase> phrases("ludo", "chatInfo");
const ContentTable<GuideStep> guide("ludo", "guide");

} // namespace

const std::string& LudoConfigHelp::getTip(const std::string& key)
{
    return clientTexts.get(key);
}
void LudoConfigHelp::clearConfig()
{
    clientTexts.clear();
}

const std::vector<GiftItem>& LudoConfigHelp::getCartoonConfig()
{
    return gifts.rows();
}
const GiftItem* LudoConfigHelp::getCartoonConfig(int id)
{
    return gifts.find(id);
}

LevelExp LudoConfigHelp::getCurExp(int experience)
{
    return levels.progress(experience);
}
int LudoConfigHelp::getDiamonds(int experience)
{
    return levels.above(experience).diamonds;
}
int LudoConfigHelp::getLevel(int experience)
{
    return levels.level(experience);
}
const std::vector<PlayerLevel>& LudoConfigHelp::getLevelConfig()
{
    return levels.rows();
}
const PlayerLevel& LudoConfigHelp::getLevelConfig(int experience)
{
    return levels.above(experience);
}

const std::vector<LudoShopPack>& LudoConfigHelp::getShopGoldList()
{
    return goldPacks.rows();
}
const std::vector<LudoShopPack>& LudoConfigHelp::getShopDiamondList()
{
    return diamondPacks.rows();
}
const std::vector<LudoBooster>& LudoConfigHelp::getShopPhysicalList()
{
    return boosters.rows();
}

const std::vector<GroupRank>& LudoConfigHelp::getGroupRank()
{
    return rankPrizes.rows();
}
const std::vector<GroupRank>& LudoConfigHelp::getGroupRankPoint()
{
    return rankPoints.rows();
}
const std::vector<DailyGift>& LudoConfigHelp::getDailyGift()
{
    return dailyGifts.rows();
}

std::vector<std::string> LudoConfigHelp::getChatInfo()
{
    std::vector<std::string> list;
    for (const ChatPhrase& phrase : phrases.rows())
        list.push_back(getTip(phrase.text));
    return list;
}
const std::string& LudoConfigHelp::getChatInfo(const RowId& number)
{
    const ChatPhrase* phrase = phrases.find(number);
    return getTip(phrase ? phrase->text : "");
}

const GuideStep* LudoConfigHelp::getGuideById(const RowId& step)
{
    return guide.find(step);
}
