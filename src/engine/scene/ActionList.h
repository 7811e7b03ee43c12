#pragma once

#include "engine/scene/Action.h"

#include <memory>
#include <vector>

/// The actions that run on one node.
class ActionList {
public:
    ActionRun run(const Action& action);
    void stop();
    void stop(int tag);
    size_t count(int tag) const;
    bool empty() const { return runs_.empty(); }
    void advance(Node& node, float seconds);

    /// Whether the action that is being played has been stopped meanwhile, by a function that it called.
    static bool currentStopped();

private:
    std::vector<std::shared_ptr<ActionRun::State>> runs_;
};
