#pragma once

#include "app/product/guess/model/GameUser.h"
#include "app/utils/views/match/MatchGifts.h"

namespace guess {

/// What the players give each other: a flower or an egg for who draws, at a tap, and all other gifts from a sheet.
class Presents {
public:
    /// `onShown` hears of each one, also of the player's own.
    Presents(ViewBase& scene, GameUser& room, std::function<void(const Gift& gift)> onShown)
        : scene_(scene), room_(room), onShown_(std::move(onShown))
    {
    }

    /// Flies at the picture, and has no notice.
    static constexpr int kEgg = 3;

    void giveFlower();
    void throwEgg() { giveDrawer(kEgg, false); }
    /// Lets the player choose something for somebody.
    void choose(long long receiver) { gifts_.choose(receiver); }
    /// He need not choose any more.
    void close() { gifts_.close(); }
    /// Nor for somebody who has left the room.
    void refresh() { gifts_.refresh(); }
    /// Somebody has given something.
    void show(const Gift& gift);

private:
    void giveDrawer(int giftId, bool isAnnounced);
    MatchGifts::Manner manner();

    ViewBase& scene_;
    GameUser& room_;
    const std::function<void(const Gift&)> onShown_;
    MatchGifts gifts_{scene_, manner()};
};

} // namespace guess
