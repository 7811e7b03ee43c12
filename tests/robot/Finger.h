#pragma once

#include "engine/scene/Node.h"

#include <optional>
#include <vector>

namespace robot {

struct Target {
    const Node* node;
    Vec2 place;
};

/// The nodes that a finger could press now, each with a place where nothing lies over the node.
std::vector<Target> findTargets();
/// What a lesson points at: to be tapped, or to be dragged from the one place to the other.
struct Hint {
    Rect from, to;
};
std::optional<Hint> findHint();
/// The middle of some visible part of the node, chosen at random. Nothing when all parts are tiny.
std::optional<Vec2> findSomething(const Node& node);
/// What the tests call a node, such as "seat_1/btn_gift".
std::string nameOf(const Node& node);
/// The class of the topmost cover, such as "Loading".
std::string nameOfTop();

/// One finger that goes down, moves and is lifted, all over several frames.
class Finger {
public:
    explicit Finger(int id = 0) : id_(id) {}

    void press(std::vector<Vec2> way, double seconds);
    bool isDown() const { return !way_.empty(); }
    void move();

private:
    int id_;
    std::vector<Vec2> way_;
    double begin_ = 0;
    double seconds_ = 0;
};

} // namespace robot
