#pragma once

#include "engine/nodes/Label.h"

#include <functional>

/// A countdown for the stage of a game. The label shows the seconds that are left, and "--" while it does not run.
class StageClock {
public:
    /// `onSecond` gets the seconds that are left, once a second, and at last 0. `show` writes them into the label, if
    /// the number alone is not enough.
    explicit StageClock(Label& label, std::function<void(int left)> onSecond = nullptr,
                        std::function<void(int left)> show = nullptr);

    /// Counts down from `seconds`, in the place of an earlier countdown. With 0 seconds, the earlier one goes on.
    void start(double seconds);
    void stop();
    double left() const;

private:
    void tick();

    const Ref<Label> label_;
    const std::function<void(int left)> onSecond_, show_;
    Timer ticks_;
    double end_ = 0; // in Stage::time()
    int shown_ = 0;
};
