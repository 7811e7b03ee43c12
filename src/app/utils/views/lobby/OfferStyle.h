#pragma once

#include <functional>
#include <nlohmann/json_fwd.hpp>
#include <string>

class Node;
class PrizeBox;

/// The special offers of a game.
struct OfferStyle {
    /// What an offer says: its title, which may be a picture ("#..."), two texts with a picture between them, and
    /// perhaps a condition.
    struct Words {
        std::string title;
        std::string before, picture, after;
        std::string condition{};
    };
    struct Goods {
        long long gold = 0, diamonds = 0;
        int pet = 0, dice = 0; // numbers of items; 0 for none
    };

    /// A pack that the server makes up for this player.
    Words pack;
    Words festival;
    Goods festivalGoods{50000, 1000};
    int festivalProduct = 14;
    Words firstPurchase;
    Goods firstPurchaseGoods{20000, 500};

    /// The page of the store to which the offer `firstPurchase` leads.
    int storePage = 1;

    /// Shows goods other than gold and diamonds.
    std::function<void(Node& panel, const Goods& goods)> show;
    /// Opens a box for each of the goods, one after the other, and returns the first. Without it, all come out of one.
    std::function<PrizeBox&(const Goods& goods)> unpack;
};
