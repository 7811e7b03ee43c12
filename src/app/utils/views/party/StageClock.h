#pragma once

#include "engine/nodes/Label.h"

#include <functional>

/// How long the stage of a game still lasts. The label shows the seconds, and "--" while none run.
class StageClock {
public:
    /// `onSecond` hears what is left whenever a second is over, at last 0. `show` writes it, where the number alone
    /// does not do.
    explicit StageClock(Label& label, std::function<void(int left)> onSecond = nullptr,
                        std::function<void(int left)> show = nullptr);

    /// Takes the place of the count before. Without any time, that one goes on.
    void start(double seconds);
    void stop();
    /// Seconds, 0 while none run.
    double left() const;

private:
    void tick();

    const Ref<Label> label_;
    const std::function<void(int left)> onSecond_, show_;
    Timer ticks_;
    double end_ = 0; // by the time of the stage
    int shown_ = 0;
};
