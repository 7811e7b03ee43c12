#pragma once

#include "engine/base/Geometry.h"

#include <functional>
#include <memory>

class Node;

/// One finger (or the mouse) on the screen, in screen coordinates.
struct Touch {
    int id = 0;
    Vec2 position;
    Vec2 previous;
    Vec2 start;

    float travelled() const { return position.distance(start); }
    Touch shifted(Vec2 by) const { return {id, position + by, previous + by, start + by}; }
};

/// Hears touches for the node it hangs on (Node::listenTouch), one at a time. While it has one, it still keeps further
/// fingers from what lies below.
///
/// A new touch is offered to the topmost drawn node first. Whoever answers true to `began` gets the rest of it,
/// wherever the finger goes. Hidden nodes are asked too: what must not react while hidden says so itself.
class TouchListener {
public:
    std::function<bool(const Touch&)> began;
    std::function<void(const Touch&)> moved;
    std::function<void(const Touch&)> ended;
    std::function<void(const Touch&)> cancelled;
    /// The mouse wheel has turned over the node, by so many notches to the right and up. True when that moves
    /// something.
    std::function<bool(Vec2 notches)> turned;
    /// For whatever is pressed, such as a button: whether it can be now. Else it is not asked, and if it is small, a
    /// finger that lands just beside it means it.
    std::function<bool()> canPress;
    /// While it has a finger: whether it keeps another one there from the nodes that lie below. By default it does so
    /// where its node is.
    std::function<bool(Vec2 position)> keeps;
    /// While it has a finger: whether that one is given up for the next. By default what can be pressed gives up one
    /// that has rested there for a while.
    std::function<bool()> givesWay;
    /// While it has a finger: whether that one stays when something opens above it, as where he holds a button to talk.
    std::function<bool()> outlasts;

    /// A claimed touch is kept from the nodes that lie below. May change at any time.
    bool swallow = true;
    /// Is offered a touch even when a node inside its own node has swallowed it, as a scroll view needs.
    bool hearsDescendants = false;

    /// Never called again after this, also when the call comes from its own callback.
    void remove() { removed_ = true; }
    bool removed() const { return removed_; }

private:
    friend class TouchDispatcher;
    friend class Node;

    int touch_ = -1;
    bool removed_ = false;
};

using TouchListenerPtr = std::shared_ptr<TouchListener>;
