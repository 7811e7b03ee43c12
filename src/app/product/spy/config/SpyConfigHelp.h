#pragma once

#include "app/utils/config/GiftItem.h"
#include "app/utils/config/ShopPack.h"

struct SpyShopPack : ShopPack {
    std::string spy_icon = field("spy_icon").picture("*.png");
};

/// Texts and content tables of the spy game.
class SpyConfigHelp {
public:
    /// The text in the current language; "" when there is none.
    static const std::string& getTip(const std::string& key);
    static void clearConfig();

    static const std::vector<SpyShopPack>& getShopGoldList();
    static const std::vector<SpyShopPack>& getShopDiamondList();

    static const std::vector<GiftItem>& getGiftConfig();
    static const GiftItem* getGiftById(int id);
};
