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

/// An item that multiplies experience for a while.
struct LudoBooster {
    int id = rowKey();
    int buff_multiple = field("buff_multiple");
    /// How long it works, in seconds.
    int cd = field("cd");
    /// The price in diamonds.
    int price = field("price");
    int index = field("index");
    std::string icon = field("icon").picture("*.png");
};

struct DailyGift {
    int day = rowKey();
    int gold = field("gold");
    int diamonds = field("diamonds");
};

/// Ludo's content tables, and the client's texts, which all games share.
class LudoConfigHelp {
public:
    /// The text in the current language; "" when there is none.
    static const std::string& getTip(const std::string& key);
    static void clearConfig();

    /// All gifts in the order of the gift picker.
    static const std::vector<GiftItem>& getCartoonConfig();
    static const GiftItem* getCartoonConfig(int id);

    static LevelExp getCurExp(int experience);
    /// The diamonds for reaching the next level.
    static int getDiamonds(int experience);
    static int getLevel(int experience);
    static const std::vector<PlayerLevel>& getLevelConfig();
    /// The row of the next level, or of the last level if there is no next one.
    static const PlayerLevel& getLevelConfig(int experience);

    static const std::vector<LudoShopPack>& getShopGoldList();
    static const std::vector<LudoShopPack>& getShopDiamondList();
    static const std::vector<LudoBooster>& getShopPhysicalList();

    /// The diamonds that a league's best players win.
    static const std::vector<GroupRank>& getGroupRank();
    /// The points that a league's players win, by rank.
    static const std::vector<GroupRank>& getGroupRankPoint();
    static const std::vector<DailyGift>& getDailyGift();

    static std::vector<std::string> getChatInfo();
    /// A quick phrase by its number in chat messages, 1 to 18; "" for any other number.
    static const std::string& getChatInfo(const RowId& number);

    static const GuideStep* getGuideById(const RowId& step);
};
