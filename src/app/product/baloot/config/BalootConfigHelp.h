#pragma once

#include "app/utils/config/GiftItem.h"
#include "app/utils/config/GuideStep.h"
#include "app/utils/config/PlayerLevel.h"
#include "app/utils/config/RowId.h"
#include "app/utils/config/ShopPack.h"

struct BalootShopPack : ShopPack {
    std::string baloot_icon = field("baloot_icon").picture("*.png");
};

/// Texts and content tables of Baloot. The prizes of its leagues are in the tables of Ludo.
class BalootConfigHelp {
public:
    /// The text with this key; "" when there is none. After a change of language, texts change only with clearConfig().
    static const std::string& getTip(const std::string& key);
    static void clearConfig();

    /// All gifts in the order of the gift picker.
    static const std::vector<GiftItem>& getCartoonConfig();
    /// A gift by its id; null when there is none.
    static const GiftItem* getCartoonConfig(int id);

    /// The last level has no span.
    static LevelExp getCurExp(int experience);
    /// The reward of the current level.
    static int getDiamonds(int experience);
    static int getLevel(int experience);
    static const std::vector<PlayerLevel>& getLevelConfig();
    /// The current level.
    static const PlayerLevel& getLevelConfig(int experience);

    static const std::vector<BalootShopPack>& getShopGoldList();
    static const std::vector<BalootShopPack>& getShopDiamondList();

    /// Text keys of the 27 quick phrases.
    static const std::vector<std::string>& getBalootChatInfo();
    /// Key of phrase 1 to 27, by the number that chat messages carry; "" for any other.
    static const std::string& getBalootChatInfo(const RowId& number);

    /// A step or hint of the tutorial; null when there is none.
    static const GuideStep* getGuideById(const RowId& step);
};
