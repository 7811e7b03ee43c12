#pragma once

#include "app/utils/config/ContentField.h"

#include <array>

/// A gift that players send each other during a match, in all five games.
struct GiftItem {
    int id = rowKey();
    /// Text key of the gift's name.
    std::string desc = field("desc").textKey();
    std::string pic = field("pic").picture("com_gift_*.png");
    /// Price of one gift in gold, 0 when it is sold for diamonds.
    int gold = field("gold");
    /// Price of one gift in diamonds, 0 when it is sold for gold.
    int price = field("price");
    /// Points of charm that the receiver gets for one gift.
    int value = field("value");
    int sort = field("sort");
    /// The animation that flies from the sender to the receiver.
    std::string name = field("name").animation("common/animate/*/*.ExportJson");
    /// Where the gift lands: x and y, counted from the receiver's head; 1 if the gift is mirrored for a seat that
    /// `isMirrored`; and what is added to y for a seat that `isOpposite`. See `MatchGifts::Seat`.
    std::array<int, 4> offset = field("offset");
    std::string music = field("music").sound("*");
    /// The small picture that rains down, in the games whose gifts do not fly.
    std::string amt_icon;
};

/// A gift in the tables of the dice game, draw-and-guess and the spy game, where gifts rain down.
struct FlowerGift {
    int id = rowKey();
    std::string name = field("name").textKey();
    std::string icon = field("icon").picture("*.png");
    std::string amt_icon = field("amt_icon").picture("*.png");
    int gold = field("gold");
    int diamonds = field("diamonds");
    int flower_num = field("flower_num");

    operator GiftItem() const;
};
