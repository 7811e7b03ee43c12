#pragma once

#include "engine/nodes/Progress.h"

#include <functional>

/// The time that a player has for his turn: a ring around his head that runs out, or a bar.
class TurnRing : public Progress {
public:
    /// It may fill before the player's eyes first, in so many seconds of his turn.
    explicit TurnRing(const std::string& picture, Kind kind = Kind::CounterClockwise, float filling = 0)
        : Progress(picture, kind), filling_(filling)
    {
    }

    /// Takes the place of the run before. Calls `onSecond` with the whole seconds that are left, and `onEnd` at last.
    void start(float seconds, float fullTurn, std::function<void(int left)> onSecond = nullptr,
               std::function<void()> onEnd = nullptr);
    /// Stops where it is.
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
