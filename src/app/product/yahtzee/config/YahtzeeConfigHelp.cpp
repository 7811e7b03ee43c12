#include "app/product/yahtzee/config/YahtzeeConfigHelp.h"

#include "app/utils/config/LevelTable.h"
#include "app/utils/config/TextTables.h"

namespace {

TextTables texts("yahtzee");
const ContentTable<PetConfig> pets("yahtzee", "pet", &PetConfig::id);
const ContentTable<SkillConfig> skills("yahtzee", "petSkill");
const ContentTable<PetCardConfig> tickets("yahtzee", "petCard", &PetCardConfig::id);
const ContentTable<DiceSkinConfig> skins("yahtzee", "diceSkin", &DiceSkinConfig::id);
const ContentTable<GuaGuaKaShow> ticketPreviews("yahtzee", "guaguaka_show_list");
const ContentTable<ShopInfo> shop("yahtzee", "shop", &ShopInfo::index);
const ContentTable<YahtzeeShopPack> goldPacks("yahtzee", "shopGold", &YahtzeeShopPack::index);
const ContentTable<YahtzeeShopPack> diamondPacks("yahtzee", "shopDiamond", &YahtzeeShopPack::index);
const ContentTable<GroupRank> rankPrizes("yahtzee", "groupRank");
const ContentTable<GroupRank> rankPoints("yahtzee", "groupRankPoint");
const LevelTable levels("yahtzee", LevelTable::SumExp::Ends);
const ContentTable<GiftItem, FlowerGift> gifts("yahtzee", "giftConfig", &GiftItem::sort);
const ContentTable<PveInfo> realms("yahtzee", "pveList", &PveInfo::id);
const ContentTable<PveStage> stages("yahtzee", "pveRealm", &PveStage::orderId);
const ContentTable<GuideStep> guide("yahtzee", "guide");

// The quick phrases. A chat message names one by its position in this list.
const std::vector<std::string> phrases{"KJY_PLAY_FAST",
                                       "KJY_666",
                                       "KJY_WELL_PLAYED",
                                       "KJY_TODAY_IS_YOUR_DAY",
                                       "KJY_HEHEHE",
                                       "KJY_UNLUCKY",
                                       "KJY_OK",
                                       "KJY_YEAH",
                                       "KJY_GOOD_GAME",
                                       "KJY_OOPS",
                                       "KJY_TODAY_IS_MY_DAY",
                                       "KJY_ALL_THE_BEST",
                                       "KJY_HI",
                                       "KJY_HELLO",
                                       "KJY_NICE_MOVE"};

template <class T> bool contains(const std::vector<T>& list, const T& value)
{
    return std::find(list.begin(), list.end(), value) != list.end();
}

} // namespace

const std::string& YahtzeeConfigHelp::getTip(const std::string& key)
{
    return texts.get(key);
}
const std::string& YahtzeeConfigHelp::getTip(const std::string& key, const std::string& language)
{
    return texts.get(key, language);
}
void YahtzeeConfigHelp::clearConfig()
{
    texts.clear();
}

std::vector<std::string> YahtzeeConfigHelp::getChatInfo()
{
    std::vector<std::string> list;
    for (const std::string& key : phrases)
        list.push_back(getTip(key));
    return list;
}
const std::string& YahtzeeConfigHelp::getChatInfo(const RowId& number)
{
    return getTip(number.in(phrases));
}

ItemCategory YahtzeeConfigHelp::getCategory(const ItemId& item)
{
    if (item.text() == "exp")
        return ItemCategory::Exp;
    if (item.text() == "gold")
        return ItemCategory::Gold;
    if (item.text() == "diamonds")
        return ItemCategory::Diamonds;
    switch (itemType(item)) {
    case ITEM_CARD: return ItemCategory::Card;
    case ITEM_SKIN: return ItemCategory::Skin;
    case ITEM_PET: return ItemCategory::Pet;
    default: return ItemCategory::None;
    }
}

std::string YahtzeeConfigHelp::getItemIcon(const ItemId& item)
{
    switch (getCategory(item)) {
    case ItemCategory::Exp: return "yahtzee_exp.png";
    case ItemCategory::Gold: return "yahtzee_hall_gold.png";
    case ItemCategory::Diamonds: return "yahtzee_pve_diamonds.png";
    default: break;
    }
    if (const PetConfig* pet = getPetConfig(item))
        return "icon_" + pet->icon + ".png";
    if (const DiceSkinConfig* skin = getDiceSkinConfig(item))
        return skin->icon + ".png";
    if (const PetCardConfig* ticket = getPetCardConfig(item))
        return ticket->icon + ".png";
    return item.text() + ".png";
}

const ItemConfig* YahtzeeConfigHelp::getItemConfig(const ItemId& item)
{
    switch (itemType(item)) {
    case ITEM_CARD: return getPetCardConfig(item);
    case ITEM_SKIN: return getDiceSkinConfig(item);
    case ITEM_PET: return getPetConfig(item);
    default: return nullptr;
    }
}

const std::vector<PetConfig>& YahtzeeConfigHelp::getPetList()
{
    return pets.rows();
}
const PetConfig* YahtzeeConfigHelp::getPetConfig(const ItemId& id)
{
    return pets.find(id);
}
const SkillConfig* YahtzeeConfigHelp::getSkillConfig(const RowId& id)
{
    return skills.find(id);
}
const PetCardConfig* YahtzeeConfigHelp::getPetCardConfig(const ItemId& id)
{
    return tickets.find(id);
}
const std::vector<DiceSkinConfig>& YahtzeeConfigHelp::getDiceList()
{
    return skins.rows();
}
const DiceSkinConfig* YahtzeeConfigHelp::getDiceSkinConfig(const ItemId& id)
{
    return skins.find(id);
}
const std::vector<GuaGuaKaShow>& YahtzeeConfigHelp::guaguaka_show_list()
{
    return ticketPreviews.rows();
}

std::vector<const ShopInfo*> YahtzeeConfigHelp::getShopInfo(const std::string& kind)
{
    const int type = kind == "pet" ? ITEM_PET : kind == "skin" ? ITEM_SKIN : 0;
    return shop.select([=](const ShopInfo& info) { return itemType(info.id) == type; });
}
const ShopInfo* YahtzeeConfigHelp::getShopInfoById(const ItemId& id)
{
    return shop.find(id);
}
const std::vector<YahtzeeShopPack>& YahtzeeConfigHelp::getShopGoldList()
{
    return goldPacks.rows();
}
const std::vector<YahtzeeShopPack>& YahtzeeConfigHelp::getShopDiamondList()
{
    return diamondPacks.rows();
}

const std::vector<GroupRank>& YahtzeeConfigHelp::getGroupRank()
{
    return rankPrizes.rows();
}
const std::vector<GroupRank>& YahtzeeConfigHelp::getGroupRankPoint()
{
    return rankPoints.rows();
}

LevelExp YahtzeeConfigHelp::getCurExp(int experience)
{
    return levels.progress(experience);
}
int YahtzeeConfigHelp::getLevel(int experience)
{
    return levels.level(experience);
}
const std::vector<PlayerLevel>& YahtzeeConfigHelp::getLevelConfig()
{
    return levels.rows();
}
const PlayerLevel& YahtzeeConfigHelp::getLevelConfig(int experience)
{
    return levels.above(experience);
}
const PlayerLevel* YahtzeeConfigHelp::getDiamondsByLevel(int level)
{
    return levels.find(level);
}
const PlayerLevel* YahtzeeConfigHelp::getNextPetId(int level)
{
    const PlayerLevel* next = levels.find((level / 5 + 1) * 5);
    return next && next->pet ? next : nullptr;
}

const std::vector<GiftItem>& YahtzeeConfigHelp::getGiftConfig()
{
    return gifts.rows();
}
const GiftItem* YahtzeeConfigHelp::getGiftById(int id)
{
    return gifts.find(id);
}

const std::vector<PveInfo>& YahtzeeConfigHelp::getPveList()
{
    return realms.rows();
}
std::vector<const PveInfo*> YahtzeeConfigHelp::getPveListById(const std::vector<int>& ids)
{
    return realms.select([&](const PveInfo& realm) { return contains(ids, realm.id); });
}
const PveInfo& YahtzeeConfigHelp::getPveInfoById(const RowId& id)
{
    static const PveInfo none;
    const PveInfo* realm = realms.find(id);
    return realm ? *realm : none;
}
std::vector<const PveStage*> YahtzeeConfigHelp::getPveRealmById(int pveId)
{
    return stages.select([=](const PveStage& stage) { return stage.pveId == pveId; });
}
const PveStage* YahtzeeConfigHelp::getPveRealmInfoById(const RowId& id)
{
    return stages.find(id);
}

std::pair<int, int> YahtzeeConfigHelp::getPlayerProgress(int pveId, const MyPveInfo& myPveInfo)
{
    const auto mine = myPveInfo.find(pveId);
    if (pveId == 0 || mine == myPveInfo.end())
        return {0, 1};
    const std::vector<const PveStage*> all = getPveRealmById(pveId);
    const auto current = std::find_if(all.begin(), all.end(),
                                      [&](const PveStage* stage) { return stage->rid == mine->second.currentId; });
    return {int(current - all.begin()), int(all.size())};
}

const GuideStep* YahtzeeConfigHelp::getGuideById(const RowId& step)
{
    return guide.find(step);
}
