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

/// What a node does with touches (Node::listenTouch). A listener has one finger at a time.
///
/// A new touch is offered to the topmost drawn node first. A listener that answers true to `began` gets the rest of the
/// touch, wherever the finger goes. Invisible nodes are asked, too, and have to refuse by themselves.
class TouchListener {
public:
    std::function<bool(const Touch&)> began;
    std::function<void(const Touch&)> moved;
    std::function<void(const Touch&)> ended;
    std::function<void(const Touch&)> cancelled;
    /// Called when the mouse wheel has turned over the node, by so many notches to the right and up. Returns false to
    /// leave the turn to other nodes.
    std::function<bool(Vec2 notches)> turned;
    /// Whether the button can be pressed now; only buttons and the like have this function. While it cannot be pressed,
    /// the listener is not offered touches. A small button also gets fingers that land just beside it.
    std::function<bool()> canPress;
    /// Whether a second finger at this position is kept from what lies below, while the listener has a first one.
    /// Without this function, that is so within the listener's node. Not asked unless `swallow` is set.
    std::function<bool(Vec2 position)> keeps;
    /// Whether the listener lets go of its finger when another one touches its node, and takes the new one. Without
    /// this function, only a button does so, when the old finger has rested on it for a while.
    std::function<bool()> givesWay;
    /// Whether the listener keeps its finger when something opens above it, as a button does that is held down to talk.
    std::function<bool()> outlasts;

    /// Whether a touch that the listener has claimed is kept from the nodes that lie below.
    bool swallow = true;
    /// Whether the listener is offered a touch even when a node inside its own node has swallowed it, as a scroll view
    /// needs.
    bool hearsDescendants = false;

    /// Ends the listener: none of its functions is called again. One of them may call this.
    void remove() { removed_ = true; }
    bool removed() const { return removed_; }

private:
    friend class TouchDispatcher;
    friend class Node;

    int touch_ = -1;
    bool removed_ = false;
};

using TouchListenerPtr = std::shared_ptr<TouchListener>;
