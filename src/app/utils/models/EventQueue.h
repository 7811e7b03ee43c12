#pragma once

#include "engine/scene/Ref.h"
#include "engine/scene/Timer.h"

#include <deque>
#include <functional>
#include <limits>
#include <set>

/// What happens in a match, one step after the other: a step begins when the one before has ended, and at once when
/// nothing waits.
///
///     queue.push([=](EventQueue::Done done) { seat->walk(move, done); });
///
/// A step ends when its Done is called, when nobody has the Done any more (nobody has kept it, or the view that was to
/// call it has gone), and after kLongest at the latest. Seconds in which the program stood still do not count, since
/// the step's movements stood still, too.
class EventQueue : public Trackable {
public:
    /// Ends its step. Does nothing when called again, or when the step has been dropped.
    using Done = std::function<void()>;
    using Step = std::function<void(const Done& done)>;
    static constexpr int kLongest = 20; // seconds

    /// When more steps that take time wait than this, the match must be out of step with its server: `onBacklog` is
    /// called, and not again before restart(). Other steps do not hold up the match, however often a server repeats the
    /// state of the room.
    int mostWaiting = std::numeric_limits<int>::max();
    std::function<void()> onBacklog;
    /// Says that it takes time to play messages with this command.
    void expectTime(int message) { slow_.insert(message); }

    /// Adds a step. `message`: the command of the message that the step plays, for the report when the step does not
    /// end.
    void push(Step step, int message = 0);
    /// Drops everything, also the step that is being played.
    void restart();
    /// Ends the step that is being played, and plays all that wait at once. Meanwhile isHurrying() is true, and views
    /// show only what stays. Does nothing when called by a step that is just beginning.
    void hurry();
    bool isHurrying() const { return isHurrying_; }
    /// Lets the step that is being played end, and holds the next one back.
    void setPaused(bool paused);
    /// How many steps there are: the one that is being played, and those that wait.
    int size() const { return int(steps_.size()); }
    /// Seconds since the last step has ended; 0 while one is being played or waits.
    double restsFor() const;
    /// How many seconds the step that is being played had to wait for its turn. A count-down that it shows has already
    /// run for so long.
    double waited() const { return waited_; }

private:
    bool isTooMuch() const;
    void playNext();
    void countSecond();
    void onTooLong();
    Done makeDone();
    void end(int step);

    struct Waiting {
        Step step;
        int message;
    };
    std::deque<Waiting> steps_; // the first one may be the step that is being played
    std::set<int> slow_;        // the commands of messages that take time to play
    bool isBehind_ = false;
    int current_ = 0; // the number of the step that is being played, or 0
    int count_ = 0;
    double waited_ = 0;
    int message_ = 0;
    bool isBeginning_ = false;
    bool isHurrying_ = false;
    bool paused_ = false;
    OwnTimer limit_;
    int seconds_ = 0;
    double ended_ = 0;    // when the last step ended, by the stage's clock
    double counted_ = -1; // when the last second was counted: each frame counts one at most
};
