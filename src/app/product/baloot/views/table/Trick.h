#pragma once

#include "app/product/baloot/views/table/CardNode.h"

namespace baloot {

class Trick {
public:
    explicit Trick(Node& container);

    /// Shows a card that was played earlier, without a flight.
    void show(int card, int viewSeat);
    /// Takes a card from a hand, and lets it fly to the middle.
    void take(CardNode& card, int viewSeat);
    /// Lets the cards fly to the pile of the player who has won them.
    void give(const Node& pile);
    void clear();

private:
    Node& container_;
};

/// The tricks that a seat has won, each shown as the back of one card.
class Pile {
public:
    explicit Pile(Node& node) : node_(node) {}

    void show(int tricks);
    const Node& node() const { return node_; }

private:
    Node& node_;
};

} // namespace baloot
