#pragma once

#include "app/product/ludo/views/match/PlayerNode.h"

namespace ludo {

/// A seat of a match on one device: everybody rolls here, no clock runs, and there are no undos. A touch on a head asks
/// whether to remove this player.
class PlayerOfflineNode : public PlayerNode {
public:
    using PlayerNode::PlayerNode;

    void showLeft() override;
    void onHead() override;

protected:
    void onEnter() override;
    bool rollsHere() const override { return true; }

private:
    Ref<Node> question_;
};

} // namespace ludo
