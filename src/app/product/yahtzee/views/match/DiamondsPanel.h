#pragma once

class Node;

namespace yahtzee {

/// The player's diamonds, which slide in from the side while he can buy a roll with them.
class DiamondsPanel {
public:
    /// Of the match.
    explicit DiamondsPanel(Node& layout);

    void open(bool isOpen);

private:
    void show() const;

    Node& layout_;
    Node& panel_;
    bool isOpen_ = false;
};

} // namespace yahtzee
