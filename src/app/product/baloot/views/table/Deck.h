#pragma once

#include "engine/scene/Node.h"

namespace baloot {

/// The deck lies before the dealer, with the open card on it.
class Deck {
public:
    /// `node` is the deck in the scene's layout.
    explicit Deck(Node& node) : node_(node) { node.setVisible(false); }

    void moveTo(int viewSeat, float seconds);
    void hide();
    /// 0: nothing lies there any more.
    void showOpenCard(int card);
    const Node& node() const { return node_; }

private:
    Node& node_;
    Ref<Node> open_;
};

} // namespace baloot
