#pragma once

#include "app/product/yahtzee/config/YahtzeeTables.h"
#include "app/product/yahtzee/model/PveProgress.h"
#include "app/utils/config/GiftItem.h"
#include "app/utils/config/GroupRank.h"
#include "app/utils/config/GuideStep.h"
#include "app/utils/config/PlayerLevel.h"
#include "app/utils/config/RowId.h"

#include <map>

/// The number of a pet, a dice skin or a scratch card. In awards it may also be "exp", "gold" or "diamonds".
using ItemId = RowId;

enum class ItemCategory { None, Exp, Gold, Diamonds, Card, Skin, Pet };

/// Texts and content tables of the dice game. A row that does not exist is null.
class YahtzeeConfigHelp {
public:
    /// The text in the current language; "" when there is none.
    static const std::string& getTip(const std::string& key);
    static const std::string& getTip(const std::string& key, const std::string& language);
    /// Drops the texts, so that they are read in the present language.
    static void clearConfig();

    /// The 15 quick phrases in the current language.
    static std::vector<std::string> getChatInfo();
    /// The phrase with a number from 1 to 15, as chat messages carry it; "" for any other number.
    static const std::string& getChatInfo(const RowId& number);

    static constexpr int ITEM_CARD = 1;
    static constexpr int ITEM_SKIN = 2;
    static constexpr int ITEM_PET = 5;
    /// The kind of an item, as one of the constants above; 0 for "exp", "gold" and "diamonds".
    static int itemType(const ItemId& item) { return item.number() / 1000; }
    static ItemCategory getCategory(const ItemId& item);
    /// The name of the item's sprite frame.
    static std::string getItemIcon(const ItemId& item);
    static const ItemConfig* getItemConfig(const ItemId& item);

    static const std::vector<PetConfig>& getPetList();
    static const PetConfig* getPetConfig(const ItemId& id);
    static const SkillConfig* getSkillConfig(const RowId& id);
    static const PetCardConfig* getPetCardConfig(const ItemId& id);
    static const std::vector<DiceSkinConfig>& getDiceList();
    static const DiceSkinConfig* getDiceSkinConfig(const ItemId& id);
    /// What scratch cards can hold. The first three rows are for the classic card: its pets, its dice skins and its
    /// other prizes. The next three are for the mega card.
    static const std::vector<GuaGuaKaShow>& guaguaka_show_list();

    /// What the shop sells. `kind`: "pet" or "skin".
    static std::vector<const ShopInfo*> getShopInfo(const std::string& kind);
    static const ShopInfo* getShopInfoById(const ItemId& id);
    static const std::vector<YahtzeeShopPack>& getShopGoldList();
    static const std::vector<YahtzeeShopPack>& getShopDiamondList();

    /// The diamonds that a league's best players win.
    static const std::vector<GroupRank>& getGroupRank();
    /// The points that a league's players win, by rank.
    static const std::vector<GroupRank>& getGroupRankPoint();

    static LevelExp getCurExp(int experience);
    static int getLevel(int experience);
    static const std::vector<PlayerLevel>& getLevelConfig();
    static const PlayerLevel& getLevelConfig(int experience);
    /// What reaching the level brings: diamonds or a pet.
    static const PlayerLevel* getDiamondsByLevel(int level);
    /// The next level after this one that brings a pet.
    static const PlayerLevel* getNextPetId(int level);

    static const std::vector<GiftItem>& getGiftConfig();
    static const GiftItem* getGiftById(int id);

    static const std::vector<PveInfo>& getPveList();
    static std::vector<const PveInfo*> getPveListById(const std::vector<int>& ids);
    /// The realm with this id, or an empty one when there is none.
    static const PveInfo& getPveInfoById(const RowId& id);
    /// The stages of a realm in the order in which they are played.
    static std::vector<const PveStage*> getPveRealmById(int pveId);
    static const PveStage* getPveRealmInfoById(const RowId& id);
    /// How many stages of a realm the player has cleared, and how many there are. 0 of 1 for the tutorial's realm, and
    /// for one that `myPveInfo` lacks.
    static std::pair<int, int> getPlayerProgress(int pveId, const MyPveInfo& myPveInfo);

    static const GuideStep* getGuideById(const RowId& step);
};
