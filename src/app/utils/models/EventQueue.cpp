#include "app/utils/models/EventQueue.h"

#include "engine/base/Errors.h"
#include "engine/scene/Stage.h"

#include <algorithm>
#include <stdexcept>
#include <string>
#include <utility>

void EventQueue::push(Step step, int message)
{
    const Step timed = [this, step = std::move(step), message, came = Stage::get().time()](const Done& done) {
        waited_ = Stage::get().time() - came;
        message_ = message;
        step(done);
    };
    steps_.push_back({timed, message});
    if (isTooMuch() && !std::exchange(isBehind_, true))
        notify(onBacklog);
    playNext();
}

bool EventQueue::isTooMuch() const
{
    return std::count_if(steps_.begin() + 1, steps_.end(),
                         [this](const Waiting& each) { return slow_.count(each.message) > 0; }) > mostWaiting;
}

/// Begins the next step. Steps that end at once follow each other in this loop, not inside each other.
void EventQueue::playNext()
{
    if (isBeginning_)
        return;
    isBeginning_ = true;
    while (!current_ && !paused_ && !steps_.empty()) {
        const Ref<EventQueue> self = this; // a step may lead out of the room, which destroys this queue
        current_ = ++count_;
        notify(steps_.front().step, makeDone());
        if (!self)
            return;
    }
    isBeginning_ = false;
    if (!current_ || limit_.running())
        return;
    seconds_ = 0;
    limit_ = Stage::get().scheduler().schedule([this] { countSecond(); }, 1);
}

void EventQueue::countSecond()
{
    const double now = Stage::get().time();
    if (std::exchange(counted_, now) != now && ++seconds_ == kLongest)
        onTooLong();
}

void EventQueue::onTooLong()
{
    const int step = current_;
    const std::string what = message_ ? "message " + std::to_string(message_) : "a step without a message";
    reportError(std::make_exception_ptr(std::logic_error("the match waits in vain for the end of " + what)));
    end(step);
}

EventQueue::Done EventQueue::makeDone()
{
    auto end = whileAlive(this, [this, step = current_] { this->end(step); });
    auto onDropped = whileAlive(this, [this, step = current_, end](void*) mutable {
        if (isBeginning_)
            end();
        else if (step == current_)
            Stage::get().later(end); // not at once: the Done may belong to a view that is being destroyed
    });
    // `holder` points to nothing. It is there for its deleter, which runs when the last copy of the Done is gone.
    return [end, holder = std::shared_ptr<void>(nullptr, onDropped)]() mutable { end(); };
}

void EventQueue::end(int step)
{
    if (!step || step != current_)
        return;
    current_ = 0;
    ended_ = Stage::get().time();
    limit_.stop();
    steps_.pop_front();
    playNext();
}

double EventQueue::restsFor() const
{
    return steps_.empty() ? Stage::get().time() - ended_ : 0;
}

void EventQueue::restart()
{
    current_ = 0;
    limit_.stop();
    steps_.clear();
    isBehind_ = false;
}

void EventQueue::hurry()
{
    const Ref<EventQueue> self = this;
    const bool wasHurrying = std::exchange(isHurrying_, true);
    while (self && current_ && !isBeginning_)
        end(current_);
    if (self)
        isHurrying_ = wasHurrying;
}

void EventQueue::setPaused(bool paused)
{
    paused_ = paused;
    playNext();
}
