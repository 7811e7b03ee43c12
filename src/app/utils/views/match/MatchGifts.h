#pragma once

#include "app/utils/models/GivenGift.h"
#include "packages/mvc/ViewBase.h"

#include <optional>

struct GiftItem;

/// Gifts between the players of a match: choosing one, paying for it, telling the others, and how it arrives. Those
/// with an effect fly from head to head, the others rain down.
class MatchGifts {
public:
    /// A head to which gifts fly.
    struct Seat {
        Vec2 head;
        /// Gifts come from the other side.
        bool isMirrored = false;
        bool isOpposite = false;
        /// How far it rises from here what a gift was worth.
        float rise = 80;
    };
    /// What differs between the matches.
    struct Manner {
        /// Nothing for somebody who has no seat.
        std::function<std::optional<Seat>(long long playerId)> seatOf;
        /// Tells the server, once the gift has been paid for.
        std::function<void(const GivenGift& gift)> announce;
        /// The panel to choose in, where it is not a `ChatGiftViewBase`.
        std::function<std::unique_ptr<Node>(long long receiver, std::function<void(int giftId, int count)> onChosen)>
            makePicker;
        /// The gift shows only when it has been paid for, and not at once.
        bool isPaidFirst = false;
        /// Of the notices, as a share of the screen's height.
        float noticeHeight = 0.78f;
    };

    MatchGifts(ViewBase& scene, Manner manner) : scene_(scene), manner_(std::move(manner)) {}

    /// Lets the player choose something for another one.
    void choose(long long receiver);
    /// He need not choose any more.
    void close();
    /// Nor for somebody who has left the room.
    void refresh();
    /// Gives it in the player's name.
    void give(const GivenGift& gift);
    /// Somebody has given something.
    void show(const GivenGift& gift);

private:
    void showNotice(const GivenGift& gift);
    void fly(const GivenGift& gift, const GiftItem& item);
    void showWorth(const GivenGift& gift, int value);

    ViewBase& scene_;
    const Manner manner_;
    Ref<Node> picker_;
    long long receiver_ = 0;
};
