#pragma once

#include "engine/nodes/Progress.h"

#include <functional>

/// The time that is left, such as for a player's turn: a ring or frame that runs out.
class TurnRing : public Progress {
public:
    /// `filling`: seconds of the turn in which the ring first fills before it runs out.
    explicit TurnRing(const std::string& picture, Kind kind = Kind::CounterClockwise, float filling = 0)
        : Progress(picture, kind), filling_(filling)
    {
    }

    /// Counts down the `seconds` that are left of a turn of `fullTurn` seconds, and replaces any earlier countdown.
    void start(float seconds, float fullTurn, std::function<void(int left)> onSecond = nullptr,
               std::function<void()> onEnd = nullptr);
    void pause();
    void clear();
    bool running() const { return run_.running(); }

protected:
    bool keepsTime() const override { return true; }

private:
    const float filling_;
    ActionRun run_;
    Timer seconds_;
};
