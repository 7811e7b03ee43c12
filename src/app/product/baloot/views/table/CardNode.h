#pragma once

#include "engine/nodes/Sprite.h"

namespace baloot {

/// The view of a card. Card 0 shows its back.
class CardNode : public Sprite {
public:
    static constexpr Size kSize{130, 182};

    explicit CardNode(int card = 0) { turnTo(card); }

    int card() const { return card_; }
    void turnTo(int card);

    /// Sets whether the card can be played. A card that can't be played is darkened if `isDark` is set.
    void setLit(bool lit, bool isDark = true);
    bool isLit() const { return lit_; }

    /// Moves the card to another parent, without a change on the screen.
    void moveAsItIs(Node& parent, int z = 0);

    static std::string pictureOf(int card);
    static std::string signOf(int suit) { return "#baloot_g_color_" + std::to_string(5 - suit) + ".png"; }

private:
    int card_ = 0;
    bool lit_ = true;
};

} // namespace baloot
