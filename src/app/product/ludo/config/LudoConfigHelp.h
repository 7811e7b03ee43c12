#pragma once

#include "app/utils/config/GiftItem.h"
#include "app/utils/config/GroupRank.h"
#include "app/utils/config/GuideStep.h"
#include "app/utils/config/PlayerLevel.h"
#include "app/utils/config/RowId.h"
#include "app/utils/config/ShopPack.h"
#include "app/utils/config/TextTables.h"

struct LudoShopPack : ShopPack {
    std::string icon = field("icon").picture("*.png");
};

/// Multiplies experience for a while.
struct LudoBooster {
    int id = rowKey();
    int buff_multiple = field("buff_multiple");
    /// Seconds.
    int cd = field("cd");
    /// In diamonds.
    int price = field("price");
    int index = field("index");
    std::string icon = field("icon").picture("*.png");
};

struct DailyGift {
    int day = rowKey();
    int gold = field("gold");
    int diamonds = field("diamonds");
};

/// Texts and content tables of Ludo. The texts are those of the whole client.
class LudoConfigHelp {
public:
    /// The text in the current language; "" when there is none.
    static const std::string& getTip(const std::string& key);
    static void clearConfig();

    /// All gifts in the order of the gift picker.
    static const std::vector<GiftItem>& getCartoonConfig();
    /// Null for a gift that does not exist.
    static const GiftItem* getCartoonConfig(int id);

    static LevelExp getCurExp(int experience);
    /// The reward of the level after the current one.
    static int getDiamonds(int experience);
    static int getLevel(int experience);
    static const std::vector<PlayerLevel>& getLevelConfig();
    /// The level after the current one.
    static const PlayerLevel& getLevelConfig(int experience);

    static const std::vector<LudoShopPack>& getShopGoldList();
    static const std::vector<LudoShopPack>& getShopDiamondList();
    static const std::vector<LudoBooster>& getShopPhysicalList();

    /// In the order of the places: 1, 2-5, 6-10 and, for points, all others. Baloot's leagues win the same.
    static const std::vector<GroupRank>& getGroupRank();
    static const std::vector<GroupRank>& getGroupRankPoint();
    static const std::vector<DailyGift>& getDailyGift();

    /// The 18 quick phrases in the current language.
    static std::vector<std::string> getChatInfo();
    /// Phrase 1 to 18, by the number that chat messages carry; "" for any other.
    static const std::string& getChatInfo(const RowId& number);

    /// Null for a step or hint that does not exist.
    static const GuideStep* getGuideById(const RowId& step);
};
