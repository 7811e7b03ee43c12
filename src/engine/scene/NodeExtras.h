#pragma once

#include "engine/scene/ActionList.h"
#include "engine/scene/Node.h"

class Placement;

/// What only some nodes have, kept apart so that the others stay small.
struct Node::Extras {
    ActionList actions;
    bool acting = false; // whether the node is in Stage::acting_
    std::vector<Timer> timers;
    std::vector<TouchListenerPtr> touches;
    std::vector<std::function<void(Key)>> keys;
    std::vector<std::function<void()>> left;
    std::vector<std::function<void()>> screenChanged;
    std::shared_ptr<Placement> placement;
};
