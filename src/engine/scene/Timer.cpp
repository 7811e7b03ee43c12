#include "engine/scene/Timer.h"

#include "engine/base/Errors.h"

#include <algorithm>
#include <utility>

struct Timer::State {
    std::function<void()> callback;
    float interval = 0;
    double elapsed = 0;
    bool paused = false;
    bool stopped = false;
    bool isOnce = false;

    void advance(float seconds)
    {
        if (interval <= 0)
            return call();
        elapsed += seconds;
        // Half a microsecond of rounding must not push a tick into the next frame.
        while (elapsed >= interval - 5e-7 && !stopped && !paused) {
            elapsed -= interval;
            call();
        }
    }

    void call()
    {
        if (!isOnce) {
            guarded(callback);
            return;
        }
        stopped = true;
        guarded(std::exchange(callback, nullptr)); // also drops the callback, which may keep the timer's owner alive
    }
};

Timer& Timer::operator=(Timer next)
{
    if (state_ != next.state_)
        stop();
    state_ = std::move(next.state_);
    return *this;
}

/// Stops the timer, and lets go of it, since its callback may keep the timer's owner alive.
void Timer::stop()
{
    if (const auto state = std::exchange(state_, nullptr))
        state->stopped = true;
}

void Timer::setPaused(bool paused)
{
    if (state_)
        state_->paused = paused;
}

bool Timer::running() const
{
    return state_ && !state_->stopped;
}

Timer Scheduler::schedule(std::function<void()> callback, float interval, bool paused)
{
    Timer timer;
    timer.state_ = std::make_shared<Timer::State>();
    timer.state_->callback = std::move(callback);
    timer.state_->interval = interval;
    timer.state_->paused = paused;
    timers_.push_back(timer.state_);
    return timer;
}

Timer Scheduler::once(std::function<void()> callback, float seconds)
{
    Timer timer = schedule(std::move(callback), seconds);
    timer.state_->isOnce = true;
    return timer;
}

void Scheduler::advance(float seconds, size_t count)
{
    // A copy, since a callback may start another timer.
    const std::vector due(timers_.begin(), timers_.begin() + std::ptrdiff_t(std::min(count, timers_.size())));
    for (const auto& timer : due)
        if (!timer->stopped && !timer->paused)
            timer->advance(seconds);
    timers_.erase(std::remove_if(timers_.begin(), timers_.end(), [](const auto& timer) { return timer->stopped; }),
                  timers_.end());
}

void Scheduler::clear()
{
    for (const auto& timer : std::exchange(timers_, {})) {
        timer->stopped = true;
        timer->callback = nullptr;
    }
}
