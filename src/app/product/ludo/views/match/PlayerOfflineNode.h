#pragma once

#include "app/product/ludo/views/match/PlayerNode.h"

namespace ludo {

/// A seat of a match on one device: everybody rolls here, no clock runs, and no roll can be bought back. A touch on a
/// head asks whether that player is to leave.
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
