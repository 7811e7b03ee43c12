#pragma once

class Node;

namespace yahtzee {

/// The player's diamonds. They slide in from the side while the next roll would cost some.
class DiamondsPanel {
public:
    explicit DiamondsPanel(Node& layout);

    void open(bool isOpen);

private:
    void show() const;

    Node& layout_;
    Node& panel_;
    bool isOpen_ = false;
};

} // namespace yahtzee
