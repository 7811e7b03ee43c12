#pragma once

#include "app/utils/config/GiftItem.h"
#include "engine/base/Geometry.h"

#include <string>
#include <vector>

/// The numbers that can be chosen with a touch.
constexpr int kGiftPresets[] = {9, 29, 49, 99};

/// What makes the gift views look and speak like the game that runs. Each game has one of these and no view of its own.
struct GiftStyle {
    // ---- Layouts. The draw-and-guess and spy games choose gifts in panels of their own.
    std::string picker;
    std::string input;
    std::string notice = "layout/ludo/Node_Ludo_Send_Gift_Tip_View.csb";

    // ---- The gifts, in the order of the picker
    const std::vector<GiftItem>& (*gifts)();
    /// What stands before a gift's `pic` in the name of its picture.
    std::string icons;
    Size cell{180, 190};
    /// From one gift to the next.
    float pitch = 200;

    // ---- Texts, by their keys
    std::string give = "GIVE";
    /// On the button of the sheet, where that is another word.
    std::string send;
    std::string quantity = "QUANTITY";
    std::string otherNumber = "GIFT_NUMS";
    std::string typeNumber = "ENTER_THE_QUANTITY";
    std::string confirm = "CONFIRM";
    std::string cancel = "CANCEL";

    /// In the words of the game that runs.
    static const std::string& text(const std::string& key);
    /// Between who gives and who gets it, in the notice.
    const std::string& noticeText() const;

    static const GiftStyle& current();

    /// Null for a gift that the game does not have.
    const GiftItem* find(int id) const;
    std::string picture(const GiftItem& gift) const { return "#" + icons + gift.pic + ".png"; }
};
