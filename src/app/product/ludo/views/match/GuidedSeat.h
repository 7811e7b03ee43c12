#pragma once

#include "app/product/ludo/views/match/PlayerOfflineNode.h"

namespace ludo {

/// A seat of the tutorial's match. It tells the tutorial how far the match is, lets the player touch only what the
/// tutorial points at, and plays the opponent's turns as the tutorial needs them.
class GuidedSeat : public PlayerOfflineNode {
public:
    using PlayerOfflineNode::PlayerOfflineNode;

    void onHead() override {} // nobody can be removed from this match

protected:
    void onEnter() override;
    bool takesTouch(int tag) const override;
    void onMoment(Moment moment) override;

private:
    void onPickerOpened();
    void onDieLanded();
    void onPieceMoved();
    void completeLater(float seconds, int point);
    void wakeOpponentLater(int point);
};

} // namespace ludo
