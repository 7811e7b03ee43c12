#pragma once

#include "app/utils/models/GivenGift.h"
#include "packages/mvc/ViewBase.h"

#include <deque>
#include <optional>

class GiftRibbon;
struct GiftItem;

/// Gifts between the players of a match: choosing one, paying for it, telling the others, and how it arrives.
///
/// A gift is one moment: the ribbon says who gives it, while it flies from face to face, and the receiver is glad.
class MatchGifts {
public:
    /// A player's picture in the match, to which gifts fly.
    struct Seat {
        /// The middle of the face on the screen.
        Vec2 head;
        /// What hops when its player is glad.
        Ref<Node> face;
        /// Whether gifts to this player may be mirrored, and land on the other side of the picture.
        bool isMirrored = false;
        bool isOpposite = false;
        /// How far the plate with a gift's worth rises from the picture. Below 0 it sinks.
        float rise = 56;
    };
    /// What only the match's scene knows. The rest stands in the game's GiftStyle.
    struct Manner {
        std::function<std::optional<Seat>(long long playerId)> seatOf;
        /// Tells the server of a gift, once it has been paid for.
        std::function<void(const GivenGift& gift)> announce;
    };

    MatchGifts(ViewBase& scene, Manner manner) : scene_(scene), manner_(std::move(manner)) {}

    /// Opens the panel in which the player chooses a gift, and returns it.
    Node& choose(long long receiver);
    /// Closes the panel in which the player chooses a gift.
    void close();
    /// Closes the panel for choosing a gift if the receiver has left the room.
    void refresh();
    /// Gives something in the player's name: pays for it, tells the others and shows it.
    void give(const GivenGift& gift);
    /// Shows a gift, unless the player has muted its sender. Gifts that come together show one after the other.
    void show(const GivenGift& gift);

private:
    void showNext();
    void fly(const GivenGift& gift, const GiftItem& item);
    void unfold(const GiftItem& item, Vec2 from, const Seat& receiver, const std::function<void()>& landed);
    void land(const GivenGift& gift, const GiftItem& item);
    Vec2 getFacePosition(long long playerId) const;

    ViewBase& scene_;
    const Manner manner_;
    std::deque<GivenGift> waiting_;
    ActionRun pause_; // until the next gift may show
    Ref<GiftRibbon> ribbon_;
    Ref<Node> picker_;
    long long receiver_ = 0;
};
