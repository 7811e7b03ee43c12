#pragma once

#include "app/product/guess/model/GameUser.h"
#include "app/utils/views/common/PopUpBase.h"

class FaceRow;

namespace guess {

/// The strip with those who look on. Before a game, a player can leave the seat for a place among them.
/// Reserved: the client never opens it.
class AudienceStrip : public PopUpBase {
public:
    AudienceStrip(GameUser& room, Size size, std::function<void(long long playerId)> onTap)
        : room_(room), size_(size), onTap_(std::move(onTap))
    {
    }

    void showViewers();
    /// Called when the player has asked to leave the seat.
    std::function<void()> onStoodUp;

protected:
    void onEnter() override;

private:
    void showOwnPlace();
    void fill(Node& place, const PartyPlayer& viewer);
    void standUp();

    GameUser& room_;
    const Size size_;
    const std::function<void(long long)> onTap_;
    FaceRow* faces_ = nullptr;
};

} // namespace guess
