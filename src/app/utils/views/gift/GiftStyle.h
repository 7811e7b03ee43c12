#pragma once

#include "app/utils/config/GiftItem.h"
#include "engine/base/Geometry.h"

#include <string>
#include <vector>

constexpr int kGiftPresets[] = {9, 29, 49, 99};

/// How gifts look, speak and work in the running game.
struct GiftStyle {
    // ---- Layouts
    /// The layout of the panel in which the player chooses a gift. The panel is a GiftSheet in games with a
    /// `sheetItem`, or else a ChatGiftViewBase.
    std::string picker;
    std::string input;
    /// The layout of the ribbon that says who gives what to whom: its colour, and its place in the match.
    std::string ribbon = "layout/ludo/GiftRibbon.csb";

    // ---- The gifts, in the order of the picker
    const std::vector<GiftItem>& (*gifts)() = nullptr;
    std::string icons;
    Size cell{180, 190};
    float pitch = 200;
    /// The layout of a gift in GiftSheet.
    std::string sheetItem;

    // ---- How it works
    /// Whether a gift shows only once it has been paid for.
    bool isPaidFirst = false;
    /// Whether a number out of kGiftPresets stays chosen in GiftSheet when the player chooses another gift.
    bool keepsPreset = false;

    // ---- Text keys
    std::string give = "GIVE";
    /// The caption of the send button in GiftSheet. If it is "", the button shows `give`.
    std::string send;
    std::string otherNumber = "GIFT_NUMS";
    std::string typeNumber = "ENTER_THE_QUANTITY";
    std::string cancel = "CANCEL";

    static const std::string& text(const std::string& key);

    /// The style of the running game, or Ludo's if it names no gifts.
    static const GiftStyle& current();
    /// The gold that the player can spend on gifts in the present room.
    static long long spendableGold();

    const GiftItem* find(int id) const;
    std::string picture(const GiftItem& gift) const { return "#" + icons + gift.pic + ".png"; }
};
