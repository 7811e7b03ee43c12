#pragma once

#include "app/utils/config/GiftItem.h"
#include "engine/base/Geometry.h"

#include <string>
#include <vector>

constexpr int kGiftPresets[] = {9, 29, 49, 99};

/// What makes the gift views look and speak like the running game.
struct GiftStyle {
    // ---- Layouts. The draw-and-guess and spy games have no `picker`: they use GiftSheet.
    std::string picker;
    std::string input;
    std::string notice = "layout/ludo/Node_Ludo_Send_Gift_Tip_View.csb";

    // ---- The gifts, in the order of the picker
    const std::vector<GiftItem>& (*gifts)();
    std::string icons;
    Size cell{180, 190};
    float pitch = 200;

    // ---- Text keys
    std::string give = "GIVE";
    /// The caption of the send button in GiftSheet. If it is "", the button shows `give`.
    std::string send;
    std::string otherNumber = "GIFT_NUMS";
    std::string typeNumber = "ENTER_THE_QUANTITY";
    std::string cancel = "CANCEL";

    static const std::string& text(const std::string& key);
    /// The word between the giver and the receiver in the notice.
    const std::string& noticeText() const;

    static const GiftStyle& current();

    const GiftItem* find(int id) const;
    std::string picture(const GiftItem& gift) const { return "#" + icons + gift.pic + ".png"; }
};
