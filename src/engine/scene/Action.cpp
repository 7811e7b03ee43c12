/*
 * Builds the actions that nodes run. Each public function picks a motion class, gives it closures
 * for what to read and write, and wraps it with its length in an Action, which serves as a
 * template. A run takes its own copy through start(), calls begin() once and then apply() with the
 * progress, so the state of a run lives in that copy. Sequence, Together, Repeat and Eased contain
 * other actions and translate their own progress into that of their parts.
 */
#include "engine/scene/Action.h"

#include "engine/base/Errors.h"
#include "engine/scene/ActionList.h"
#include "engine/scene/Node.h"

#include <cmath>
#include <stdexcept>

namespace {

constexpr float kPi = 3.14159265f;

// Supplies copy() through the copy constructor of the derived class. A class that holds a
// unique_ptr has to write that constructor itself, as Repeat and Eased do.
template <class Self> class MotionOf : public Action::Motion {
public:
    std::unique_ptr<Action::Motion> copy() const override
    {
        return std::make_unique<Self>(static_cast<const Self&>(*this));
    }
};

template <class M, class... Args> Action make(float seconds, Args&&... args)
{
    auto motion = std::make_unique<M>(std::forward<Args>(args)...);
    motion->duration = std::max(seconds, 0.0f);
    return Action(std::move(motion));
}

class Wait : public MotionOf<Wait> {
public:
    void apply(Node&, float) override {}
};

// Calls a function once, when the progress reaches 1. The flag is set before the call, so neither
// a springy ease that passes 1 several times nor a nested call fires it again.
class Moment : public MotionOf<Moment> {
public:
    explicit Moment(std::function<void(Node&)> act) : act_(std::move(act)) {}
    void apply(Node& node, float progress) override
    {
        if (progress >= 1 && !std::exchange(done_, true))
            guarded(act_, node);
    }

private:
    std::function<void(Node&)> act_;
    bool done_ = false;
};

/// Moves the node by what the path has added since the last frame, so that several moves on one node add up.
class Move : public MotionOf<Move> {
public:
    using Path = std::function<Vec2(float progress)>;
    explicit Move(std::function<Path(const Node&)> plan) : plan_(std::move(plan)) {}

    void begin(Node& node) override
    {
        path_ = plan_(node);
        last_ = {};
    }
    void apply(Node& node, float progress) override
    {
        Vec2 now = path_(progress);
        // Adds only the difference. If the path gives 20 now and gave 12 last time, the node moves
        // by 8, whatever other moves did in between.
        node.setPosition(node.position() + now - last_);
        last_ = now;
    }

private:
    std::function<Path(const Node&)> plan_;
    Path path_;
    Vec2 last_;
};

// Interpolates a list of numbers and writes the result outright, so unlike Move it replaces what
// others wrote. The three functions must agree on the number and order of the values.
class Change : public MotionOf<Change> {
public:
    using Values = std::vector<float>;
    Change(std::function<Values(const Node&)> read, std::function<Values(const Values& start)> target,
           std::function<void(Node&, const Values&)> write)
        : read_(std::move(read)), target_(std::move(target)), write_(std::move(write))
    {
    }

    void begin(Node& node) override
    {
        from_ = read_(node);
        to_ = target_(from_);
    }
    void apply(Node& node, float progress) override
    {
        Values now(from_.size());
        // The end uses the target itself, as the interpolation could miss it by a rounding error.
        // Progress outside 0 to 1 extrapolates: from 10 to 20, progress 1.1 gives 21.
        for (size_t i = 0; i < now.size(); ++i)
            now[i] = progress == 1 ? to_[i] : from_[i] + (to_[i] - from_[i]) * progress;
        write_(node, now);
    }

private:
    std::function<Values(const Node&)> read_;
    std::function<Values(const Values&)> target_;
    std::function<void(Node&, const Values&)> write_;
    Values from_, to_;
};

// Only ActionRun::State repeats an endless motion. Inside another action the mark would go unread,
// and the part would play a single turn.
void refuseEndless(const Action& action)
{
    if (action.endless())
        throw std::logic_error("an endless action has to run on its own");
}

/// One motion inside a larger one: begins when it is first reached.
struct Stretch {
    std::unique_ptr<Action::Motion> motion;
    float start = 0;
    bool begun = false;

    float end() const { return start + motion->duration; }
    void apply(Node& node, float progress)
    {
        // Begins late, so that a moveTo() after another move measures from where that move left
        // the node.
        if (!begun)
            motion->begin(node);
        begun = true;
        motion->apply(node, progress);
    }
    float progressAt(float time) const { return motion->duration > 0 ? (time - start) / motion->duration : 1; }
};

// Keeps the parts as actions and makes fresh motions from them in begin(). The stretches belong to
// one run and hold unique_ptrs, so a copy starts without them.
class Composite : public Action::Motion {
public:
    explicit Composite(std::vector<Action> parts) : parts_(std::move(parts)) {}
    Composite(const Composite& other) : Action::Motion(other), parts_(other.parts_) {}
    void begin(Node&) override
    {
        stretches_.clear();
        for (const Action& part : parts_)
            stretches_.push_back({part.start()});
    }

protected:
    std::vector<Action> parts_;
    std::vector<Stretch> stretches_;
};

class Sequence : public Composite {
public:
    using Composite::Composite;
    std::unique_ptr<Action::Motion> copy() const override { return std::make_unique<Sequence>(*this); }

    void begin(Node& node) override
    {
        Composite::begin(node);
        float time = 0;
        for (Stretch& stretch : stretches_) {
            stretch.start = time;
            time = stretch.end();
        }
        current_ = 0;
    }

    void apply(Node& node, float progress) override
    {
        float time = progress * duration;
        // An ease may turn back. If time falls from 0.3 to 0.1 with lengths 0.2 and 1, the second
        // part is put back to its start and the first goes on at 0.5. The first part stays current
        // for times below 0.
        for (; current_ > 0 && progress < 1 && time < stretches_[current_].start; --current_)
            if (stretches_[current_].begun)
                stretches_[current_].apply(node, 0);
        for (; current_ < stretches_.size(); ++current_) {
            Stretch& stretch = stretches_[current_];
            bool last = current_ + 1 == stretches_.size();
            // The last part takes whatever is left, including progress above 1. From progress 1
            // on, earlier parts are finished without looking at the time, which rounding could
            // leave just short of their end.
            if (last || (progress < 1 && time < stretch.end())) {
                stretch.apply(node, progress == 1 ? 1 : stretch.progressAt(time));
                return;
            }
            stretch.apply(node, 1);
            // The finished part may have called a function that stopped the run, and then the next
            // part must not begin.
            if (ActionList::currentStopped())
                return;
        }
    }

private:
    size_t current_ = 0;
};

class Together : public Composite {
public:
    using Composite::Composite;
    std::unique_ptr<Action::Motion> copy() const override { return std::make_unique<Together>(*this); }

    void apply(Node& node, float progress) override
    {
        float time = progress * duration;
        for (Stretch& stretch : stretches_) {
            // Shorter parts are held at 1 once they are over. Parts as long as the whole keep
            // their real progress, so an ease around the group can carry them beyond 1.
            bool over = time >= stretch.end() && stretch.motion->duration < duration;
            stretch.apply(node, over || progress == 1 ? 1 : stretch.progressAt(time));
            if (ActionList::currentStopped())
                return;
        }
    }
};

// Plays a fresh motion for each turn. With 3 times, progress 0.5 means 1.5 turns: turn 0 is
// finished with 1, then turn 1 begins and gets 0.5.
class Repeat : public MotionOf<Repeat> {
public:
    Repeat(Action action, int times) : action_(std::move(action)), times_(times) {}
    Repeat(const Repeat& other) : MotionOf<Repeat>(other), action_(other.action_), times_(other.times_) {}

    void begin(Node& node) override
    {
        turn_ = 0;
        startTurn(node);
    }
    void apply(Node& node, float progress) override
    {
        float turns = progress * times_;
        while (turn_ + 1 < times_ && turns >= turn_ + 1) {
            motion_->apply(node, 1);
            if (ActionList::currentStopped())
                return;
            ++turn_;
            startTurn(node);
        }
        motion_->apply(node, progress == 1 ? 1 : turns - turn_);
    }

private:
    void startTurn(Node& node)
    {
        motion_ = action_.start();
        motion_->begin(node);
    }

    Action action_;
    int times_;
    int turn_ = 0;
    std::unique_ptr<Action::Motion> motion_;
};

// Bends only the progress. The inner motion keeps its own length, by which a sequence inside works
// out its times.
class Eased : public MotionOf<Eased> {
public:
    Eased(Ease kind, const Action& action) : kind_(kind), motion_(action.start()) {}
    Eased(const Eased& other) : MotionOf<Eased>(other), kind_(other.kind_), motion_(other.motion_->copy()) {}

    void begin(Node& node) override { motion_->begin(node); }
    void apply(Node& node, float progress) override { motion_->apply(node, eased(kind_, progress)); }

private:
    Ease kind_;
    std::unique_ptr<Action::Motion> motion_;
};

Action moment(std::function<void(Node&)> act)
{
    return make<Moment>(0, std::move(act));
}

Action scaleChange(float seconds, float x, float y)
{
    return make<Change>(
        seconds,
        [](const Node& node) {
            return Change::Values{node.scaleX(), node.scaleY()};
        },
        [=](const Change::Values&) {
            return Change::Values{x, y};
        },
        [](Node& node, const Change::Values& now) { node.setScale(now[0], now[1]); });
}

Action rotationChange(float seconds, std::function<float(float start)> target)
{
    return make<Change>(
        seconds, [](const Node& node) { return Change::Values{node.rotation()}; },
        [=](const Change::Values& start) { return Change::Values{target(start[0])}; },
        [](Node& node, const Change::Values& now) { node.setRotation(now[0]); });
}

// Four pieces of parabola with low points at 0, 0.75, 0.9375 and 0.984375, which meet at height 1.
// At p = 2 / 2.75 the second gives 7.5625 * (0.5 / 2.75) * (0.5 / 2.75) + 0.75 = 1.
float bounceOut(float p)
{
    constexpr float kStrength = 7.5625f, kSpan = 2.75f;
    if (p < 1 / kSpan)
        return kStrength * p * p;
    if (p < 2 / kSpan)
        return kStrength * (p - 1.5f / kSpan) * (p - 1.5f / kSpan) + 0.75f;
    if (p < 2.5f / kSpan)
        return kStrength * (p - 2.25f / kSpan) * (p - 2.25f / kSpan) + 0.9375f;
    return kStrength * (p - 2.625f / kSpan) * (p - 2.625f / kSpan) + 0.984375f;
}

// A sine wave around 1 that dies away: p = 0.15 gives about 1.35. At p = 1 it is still about
// 0.0005 off, so eased() returns the ends itself.
float elasticOut(float p)
{
    constexpr float kPeriod = 0.3f;
    return std::pow(2.0f, -10 * p) * std::sin((p - kPeriod / 4) * 2 * kPi / kPeriod) + 1;
}

float backIn(float p)
{
    constexpr float kOvershoot = 1.70158f;
    return p * p * ((kOvershoot + 1) * p - kOvershoot);
}

} // namespace

Action Action::tagged(int tag) const
{
    Action copy = *this;
    copy.tag_ = tag;
    return copy;
}

// Taking 1 - f(1 - p) turns an Out curve into its In curve and back. BounceInOut joins the two at
// half size: p = 0.25 gives (1 - bounceOut(0.5)) / 2, about 0.117.
float eased(Ease ease, float p)
{
    if (p <= 0 || p >= 1)
        return p; // another ease around this one may have gone beyond 0 and 1
    switch (ease) {
    case Ease::Linear: return p;
    case Ease::SineIn: return 1 - std::cos(p * kPi / 2);
    case Ease::SineOut: return std::sin(p * kPi / 2);
    case Ease::SineInOut: return (1 - std::cos(p * kPi)) / 2;
    case Ease::QuadIn: return p * p;
    case Ease::QuadOut: return p * (2 - p);
    case Ease::BackIn: return backIn(p);
    case Ease::BackOut: return 1 - backIn(1 - p);
    case Ease::ElasticIn: return 1 - elasticOut(1 - p);
    case Ease::ElasticOut: return elasticOut(p);
    case Ease::BounceIn: return 1 - bounceOut(1 - p);
    case Ease::BounceOut: return bounceOut(p);
    case Ease::BounceInOut: return p < 0.5f ? (1 - bounceOut(1 - 2 * p)) / 2 : (1 + bounceOut(2 * p - 1)) / 2;
    }
    return p;
}

Action wait(float seconds)
{
    return make<Wait>(seconds);
}
Action call(std::function<void()> callback)
{
    return moment([callback = std::move(callback)](Node&) { callback(); });
}
Action show()
{
    return moment([](Node& node) { node.setVisible(true); });
}
Action hide()
{
    return moment([](Node& node) { node.setVisible(false); });
}
Action removeSelf()
{
    return moment([](Node& node) { node.remove(); });
}
Action place(Vec2 position)
{
    return moment([=](Node& node) { node.setPosition(position); });
}

Action moveBy(float seconds, Vec2 distance)
{
    return make<Move>(seconds, [=](const Node&) { return [=](float progress) { return distance * progress; }; });
}

Action moveTo(float seconds, Vec2 position)
{
    return make<Move>(seconds, [=](const Node& node) {
        Vec2 distance = position - node.position();
        return [=](float progress) { return distance * progress; };
    });
}

Action jumpBy(float seconds, Vec2 distance, float height)
{
    return make<Move>(seconds, [=](const Node&) {
        return [=](float progress) {
            // The hop is 0 at both ends and highest in the middle: with height 40, progress 0.25
            // gives 40 * 4 * 0.25 * 0.75 = 30. Taking the fraction brings it back to 0 at progress
            // 1.
            float hop = progress - std::floor(progress);
            return distance * progress + Vec2{0, height * 4 * hop * (1 - hop)};
        };
    });
}

Action scaleTo(float seconds, float scale)
{
    return scaleChange(seconds, scale, scale);
}
Action scaleTo(float seconds, float scaleX, float scaleY)
{
    return scaleChange(seconds, scaleX, scaleY);
}
Action rotateTo(float seconds, float degrees)
{
    return rotationChange(seconds, [=](float) { return degrees; });
}
Action rotateBy(float seconds, float degrees)
{
    return rotationChange(seconds, [=](float start) { return start + degrees; });
}

Action fadeTo(float seconds, float opacity)
{
    return make<Change>(
        seconds, [](const Node& node) { return Change::Values{node.opacity()}; },
        [=](const Change::Values&) { return Change::Values{opacity}; },
        [](Node& node, const Change::Values& now) { node.setOpacity(now[0]); });
}
Action fadeIn(float seconds)
{
    return fadeTo(seconds, 255);
}
Action fadeOut(float seconds)
{
    return fadeTo(seconds, 0);
}

Action tintTo(float seconds, Color color)
{
    // An ease can push a channel out of range. Clamping comes before the half is added for
    // rounding, so 255 + 0.5 is still cut down to 255.
    auto channel = [](float value) { return int(std::clamp(value, 0.0f, 255.0f) + 0.5f); };
    return make<Change>(
        seconds,
        [](const Node& node) {
            Color now = node.color();
            return Change::Values{float(now.r), float(now.g), float(now.b)};
        },
        [=](const Change::Values&) {
            return Change::Values{float(color.r), float(color.g), float(color.b)};
        },
        [=](Node& node, const Change::Values& now) {
            node.setColor({channel(now[0]), channel(now[1]), channel(now[2])});
        });
}

Action tween(float seconds, float from, float to, std::function<void(Node&, float)> change)
{
    return make<Change>(
        seconds, [=](const Node&) { return Change::Values{from}; },
        [=](const Change::Values&) { return Change::Values{to}; },
        [change = std::move(change)](Node& node, const Change::Values& now) { guarded(change, node, now[0]); });
}

Action sequence(std::vector<Action> actions)
{
    float seconds = 0;
    for (const Action& action : actions) {
        refuseEndless(action);
        seconds += action.duration();
    }
    return make<Sequence>(seconds, std::move(actions));
}

Action together(std::vector<Action> actions)
{
    float seconds = 0;
    for (const Action& action : actions) {
        refuseEndless(action);
        seconds = std::max(seconds, action.duration());
    }
    return make<Together>(seconds, std::move(actions));
}

Action repeat(Action action, int times)
{
    refuseEndless(action);
    if (times < 1)
        return wait(0);
    float seconds = action.duration() * times;
    return make<Repeat>(seconds, std::move(action), times);
}

// Marks a copy of the motion, so the action passed in stays finite elsewhere. duration() still
// tells the length of a single turn.
Action forever(Action action)
{
    refuseEndless(action);
    auto turn = action.start();
    turn->endless = true;
    return Action(std::move(turn));
}

Action ease(Ease kind, Action action)
{
    refuseEndless(action);
    return make<Eased>(action.duration(), kind, action);
}
