#pragma once

#include <functional>
#include <memory>
#include <utility>
#include <vector>

/// A call that comes at intervals, or once after some time, and can be stopped. Copies refer to the same timer.
class Timer {
public:
    Timer() = default;
    Timer(const Timer&) = default;
    Timer(Timer&&) = default;
    /// Stops the present timer, and refers to the other one from now on.
    Timer& operator=(Timer next);

    void stop();
    void setPaused(bool paused);
    bool running() const;

private:
    friend class Scheduler;
    struct State;
    std::shared_ptr<State> state_;
};

/// A timer that stops when it is deleted, for owners that are not nodes.
class OwnTimer : public Timer {
public:
    OwnTimer() = default;
    explicit OwnTimer(Timer timer) : Timer(std::move(timer)) {}
    OwnTimer(const OwnTimer&) = delete;
    ~OwnTimer() { stop(); }
    OwnTimer& operator=(const OwnTimer&) = delete;
    using Timer::operator=;
};

/// Calls functions at fixed intervals of the time that advance() is given. Time left over is carried on, so a timer of
/// 1/60 s ticks sixty times a second whatever the frame rate. The first call comes after one interval.
class Scheduler {
public:
    /// An interval of 0 means every frame.
    Timer schedule(std::function<void()> callback, float interval, bool paused = false);
    Timer once(std::function<void()> callback, float seconds);
    /// Lets the seconds pass for the `count` oldest timers only.
    void advance(float seconds, size_t count);
    size_t size() const { return timers_.size(); }
    void clear();

private:
    std::vector<std::shared_ptr<Timer::State>> timers_;
};
