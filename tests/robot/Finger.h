#pragma once

#include "engine/scene/Node.h"

#include <optional>
#include <utility>
#include <vector>

namespace robot {

/// Something that can be pressed, and where.
struct Target {
    const Node* node;
    Vec2 place;
};

/// All that a finger would press now, each at some place where nothing lies over it.
std::vector<Target> findTargets();
/// What lies over this node and takes its touches, or over the whole scene: the topmost, if there is any.
const Node* findCover(const Node* node = nullptr);
/// What a lesson points at: to be tapped, or to be dragged from the one place to the other.
std::optional<std::pair<Vec2, Vec2>> findHint();
/// The middle of anything that shows on the node.
std::optional<Vec2> findSomething(const Node& node);
/// For a log: "seat_1/btn_gift".
std::string nameOf(const Node& node);

/// One finger that goes down, moves and is lifted, in its time.
class Finger {
public:
    void press(Vec2 from, Vec2 to, double seconds);
    bool isDown() const { return way_.has_value(); }
    /// Once in each frame.
    void move();

private:
    struct Way {
        Vec2 from, to;
        double begin, seconds;
    };
    std::optional<Way> way_;
};

} // namespace robot
