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
    /// The text with this key; "" when there is none. After a change of language, the old texts stay until
    /// clearConfig() is called.
    static const std::string& getTip(const std::string& key);
    static void clearConfig();

    /// All gifts in the order of the gift picker.
    static const std::vector<GiftItem>& getCartoonConfig();
    static const GiftItem* getCartoonConfig(int id);

    /// The experience within the current level. `span` is 0 in the last level.
    static LevelExp getCurExp(int experience);
    /// The diamonds that the player gets for reaching the current level.
    static int getDiamonds(int experience);
    static int getLevel(int experience);
    static const std::vector<PlayerLevel>& getLevelConfig();
    static const PlayerLevel& getLevelConfig(int experience);

    static const std::vector<BalootShopPack>& getShopGoldList();
    static const std::vector<BalootShopPack>& getShopDiamondList();

    /// The text keys of the 27 quick phrases.
    static const std::vector<std::string>& getBalootChatInfo();
    /// The text key of a quick phrase by its number in chat messages, 1 to 27; "" for any other number.
    static const std::string& getBalootChatInfo(const RowId& number);

    static const GuideStep* getGuideById(const RowId& step);
};
