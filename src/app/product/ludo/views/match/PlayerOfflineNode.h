#pragma once

#include "app/product/ludo/views/match/PlayerNode.h"

namespace ludo {

/// A seat of a match on one device: everybody rolls here, no clock runs, and there are no undos.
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
