#pragma once

#include "app/product/guess/model/GameUser.h"
#include "app/utils/views/match/MatchGifts.h"

#include <map>

namespace guess {

/// The gifts between players: with one tap a flower or an egg for the drawer, and from a sheet a gift for anybody.
class Presents {
public:
    using FindFace = std::function<std::optional<MatchGifts::Seat>(long long playerId)>;
    /// `onShown` is called for the gifts of others, and for the flower or egg that the player gives with one tap.
    Presents(ViewBase& scene, GameUser& room, FindFace findFace, std::function<void(const Gift& gift)> onShown)
        : scene_(scene), room_(room), findFace_(std::move(findFace)), onShown_(std::move(onShown))
    {
    }

    static constexpr int kEgg = 3;

    void giveFlower();
    void throwEgg() { giveDrawer(kEgg, false); }
    void choose(long long receiver) { gifts_.choose(receiver); }
    void close() { gifts_.close(); }
    /// Closes the sheet if the receiver has left the room.
    void refresh() { gifts_.refresh(); }
    void show(const Gift& gift);

private:
    void giveDrawer(int giftId, bool isAnnounced);
    MatchGifts::Manner manner();

    ViewBase& scene_;
    GameUser& room_;
    const FindFace findFace_;
    const std::function<void(const Gift&)> onShown_;
    MatchGifts gifts_{scene_, manner()};
    std::map<int, ActionRun> paying_; // for each gift, runs until it is paid, so that a second tap does not pay again
};

} // namespace guess
