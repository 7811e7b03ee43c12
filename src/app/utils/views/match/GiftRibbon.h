#pragma once

#include "app/utils/models/GivenGift.h"
#include "engine/scene/Node.h"

class BasePlayer;

/// Says for three seconds who gives what to whom, where the game's layout has room for it.
class GiftRibbon : public Node {
public:
    /// Both players are in the room.
    explicit GiftRibbon(const GivenGift& gift) : gift_(gift) {}

    /// Where the giver's or the receiver's face is on the screen.
    Vec2 getFacePosition(long long playerId) const;

protected:
    void onEnter() override;

private:
    void showSentence(const std::string& giver, const std::string& receiver);

    const GivenGift gift_;
};
