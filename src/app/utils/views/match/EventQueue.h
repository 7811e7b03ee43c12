#pragma once

#include "app/utils/common/List.h"

#include <functional>
#include <memory>

/// What has happened in a match, played one after the other: a step begins when the one before has called its Done.
///
///     queue.push([=](EventQueue::Done done) { seat->walk(move, done); });
///
/// When nothing waits, it begins at once.
class EventQueue {
public:
    /// Ends the step, however often it is called. From a step that has been dropped it does nothing.
    using Done = std::function<void()>;
    using Step = std::function<void(Done done)>;

    /// `onBacklog` is called when so many steps wait that the match must be out of step with its server, and not again
    /// before a restart.
    explicit EventQueue(std::function<void()> onBacklog = nullptr);

    void push(Step step);
    /// Drops everything, also the step that is being played.
    void restart();
    /// Lets the step that is being played end, and holds the next one back.
    void setPaused(bool paused);
    /// The step that is being played, and those that wait.
    int size() const { return steps_.getSize(); }

private:
    void playNext();

    List<Step> steps_;
    std::shared_ptr<bool> current_; // exists while the first step may end
    bool paused_ = false;
};
