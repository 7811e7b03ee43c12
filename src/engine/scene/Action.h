#pragma once

#include "engine/base/Color.h"
#include "engine/base/Geometry.h"

#include <functional>
#include <memory>
#include <vector>

class Node;

/// Something a node does over time: `node->run(sequence(moveBy(0.2f, {0, 40}), wait(1), removeSelf()))`.
///
/// An action is a value: it can be kept, copied and run on many nodes. It runs while its node is on stage, and ends
/// when the node leaves the stage. Several moves on one node add up. Of other actions that change the same value, the
/// one started last decides.
class Action {
public:
    /// How a kind of action works. One copy belongs to each run.
    class Motion {
    public:
        virtual ~Motion() = default;
        virtual std::unique_ptr<Motion> copy() const = 0;
        /// Called once before the first apply(), to read the node's present state.
        virtual void begin(Node&) {}
        /// Puts the node into the state at `progress`: 0 is the start of the action, 1 the end. With an ease,
        /// `progress` may also go backwards, below 0 and above 1.
        virtual void apply(Node&, float progress) = 0;

        float duration = 0;
        bool endless = false;
    };

    Action(std::unique_ptr<Motion> motion) : motion_(std::move(motion)) {}

    float duration() const { return motion_->duration; }
    bool endless() const { return motion_->endless; }
    std::unique_ptr<Motion> start() const { return motion_->copy(); }

    /// Returns a copy that Node::stopActions(tag) stops.
    Action tagged(int tag) const;
    int tag() const { return tag_; }

private:
    std::shared_ptr<const Motion> motion_;
    int tag_ = 0;
};

/// One run of an action. stop() leaves the node as it is at that moment, and does nothing when the run has ended.
class ActionRun {
public:
    void stop();
    bool running() const;

private:
    friend class ActionList;
    struct State;
    std::weak_ptr<State> state_;
};

enum class Ease {
    Linear,
    SineIn,
    SineOut,
    SineInOut,
    QuadIn,
    QuadOut,
    BackIn,
    BackOut,
    ElasticIn,
    ElasticOut,
    BounceIn,
    BounceOut,
    BounceInOut,
};
float eased(Ease ease, float progress);

Action wait(float seconds);
Action call(std::function<void()> callback);

Action moveBy(float seconds, Vec2 distance);
Action moveTo(float seconds, Vec2 position);
Action place(Vec2 position);
Action jumpBy(float seconds, Vec2 distance, float height);
Action scaleTo(float seconds, float scale);
Action scaleTo(float seconds, float scaleX, float scaleY);
Action rotateTo(float seconds, float degrees);
Action rotateBy(float seconds, float degrees);
Action fadeTo(float seconds, float opacity);
Action fadeIn(float seconds);
Action fadeOut(float seconds);
Action tintTo(float seconds, Color color);
Action tween(float seconds, float from, float to, std::function<void(Node&, float)> change);
Action show();
Action hide();
Action removeSelf();

Action sequence(std::vector<Action> actions);
Action together(std::vector<Action> actions);
Action repeat(Action action, int times);
/// Repeats the action until it is stopped. The result cannot be a part of another action.
Action forever(Action action);
Action ease(Ease kind, Action action);

template <class... More> Action sequence(Action first, More... more)
{
    return sequence(std::vector<Action>{std::move(first), std::move(more)...});
}
template <class... More> Action together(Action first, More... more)
{
    return together(std::vector<Action>{std::move(first), std::move(more)...});
}
