#pragma once

#include "engine/scene/Node.h"

namespace baloot {

/// The deck, which lies before the dealer, and the open card on it.
class Deck {
public:
    explicit Deck(Node& node);

    void moveTo(int viewSeat, float seconds);
    void hide();
    /// Shows the open card on the deck; 0 removes it.
    void showOpenCard(int card);
    const Node& node() const { return node_; }

private:
    Vec2 place() const;

    Node& node_;
    int viewSeat_ = 0;
    Ref<Node> open_;
};

} // namespace baloot
