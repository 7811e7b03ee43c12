/*
 * Plays the actions of one node. run() puts a state with its own copy of the motion into the list,
 * and the ActionRun it returns only watches that state. Stopping merely sets a flag: advance()
 * passes over flagged runs and drops them once the frame's round is over, so a callback may stop
 * actions while they are being played.
 */
#include "engine/scene/ActionList.h"

#include "engine/scene/Node.h"

#include <algorithm>

struct ActionRun::State {
    Action action;
    std::unique_ptr<Action::Motion> motion;
    double elapsed = 0;
    bool stopped = false;

    explicit State(const Action& whole) : action(whole), motion(whole.start()) {}

    void advance(Node& node, float seconds)
    {
        elapsed += seconds;
        do {
            if (!begun_)
                motion->begin(node);
            begun_ = true;
            // The tolerance makes up for rounding in the summed frame times. A motion without
            // length is whole at once, so its duration is never a divisor.
            bool whole = elapsed >= motion->duration - 1e-6;
            motion->apply(node, whole ? 1 : float(elapsed / motion->duration));
            if (!whole)
                return;
            if (!action.endless()) {
                stopped = true;
                return;
            }
            startTurn();
        } while (!stopped && motion->duration > 0 && elapsed > 0);
    }

private:
    void startTurn()
    {
        // Time left over counts for the next turn: with turns of 0.5 s and 1.2 s elapsed, two
        // turns are finished and the third starts at 0.2 s.
        elapsed = std::max(0.0, elapsed - motion->duration);
        motion = action.start();
        begun_ = false;
    }

    bool begun_ = false;
};

namespace {

// Whether the action that is being played has been stopped; null when none is played.
const bool* currentStopped_ = nullptr;

} // namespace

void ActionRun::stop()
{
    if (auto state = state_.lock())
        state->stopped = true;
}

bool ActionRun::running() const
{
    auto state = state_.lock();
    return state && !state->stopped;
}

ActionRun ActionList::run(const Action& action)
{
    auto state = std::make_shared<ActionRun::State>(action);
    runs_.push_back(state);
    ActionRun run;
    run.state_ = state;
    return run;
}

void ActionList::stop()
{
    for (const auto& run : runs_)
        run->stopped = true;
}

// Tag 0 stops only the untagged actions, whereas count(0) counts all that run.
void ActionList::stop(int tag)
{
    for (const auto& run : runs_)
        if (run->action.tag() == tag)
            run->stopped = true;
}

size_t ActionList::count(int tag) const
{
    return std::count_if(runs_.begin(), runs_.end(),
                         [&](const auto& run) { return !run->stopped && (tag == 0 || run->action.tag() == tag); });
}

void ActionList::advance(Node& node, float seconds)
{
    // A copy, since an action may start another one on this node.
    const auto playing = runs_;
    for (const auto& run : playing) {
        if (run->stopped)
            continue;
        currentStopped_ = &run->stopped;
        run->advance(node, seconds);
        currentStopped_ = nullptr;
    }
    runs_.erase(std::remove_if(runs_.begin(), runs_.end(), [](const auto& run) { return run->stopped; }), runs_.end());
}

bool ActionList::currentStopped()
{
    return currentStopped_ && *currentStopped_;
}
