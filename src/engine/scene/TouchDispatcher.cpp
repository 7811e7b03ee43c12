#include "engine/scene/TouchDispatcher.h"

#include "engine/base/Errors.h"
#include "engine/scene/Node.h"
#include "engine/scene/NodeExtras.h"
#include "engine/scene/Stage.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace {

constexpr float kSamePlace = 40; // points within which two taps count as one place
constexpr float kFinger = TouchDispatcher::kFinger;
constexpr double kPause = 0.7; // seconds without a tap that count as a pause

bool liesWithin(const Node* node, const Node* ancestor)
{
    while (node && node != ancestor)
        node = node->parent();
    return node != nullptr;
}

std::optional<float> missedBy(const Node& button, Vec2 finger)
{
    const Rect area = button.screenTransform().bounds({0, 0, button.size().width, button.size().height});
    const float x = std::max({area.x - finger.x, finger.x - area.right(), 0.0f});
    const float y = std::max({area.y - finger.y, finger.y - area.top(), 0.0f});
    const bool isNear = x <= std::max(0.0f, kFinger - area.width) / 2 && y <= std::max(0.0f, kFinger - area.height) / 2;
    return isNear && !area.empty() ? std::optional(std::hypot(x, y)) : std::nullopt;
}

/// How far to shift a finger beside a button so that the finger counts as inside, even while it trembles.
Vec2 wayInto(const Node& button, Vec2 finger)
{
    if (button.covers(finger))
        return {};
    const Vec2 place = button.toLocal(finger);
    const auto [width, height] = button.size();
    return button.toScreen(
               {std::clamp(place.x, width / 4, width * 3 / 4), std::clamp(place.y, height / 4, height * 3 / 4)}) -
           finger;
}

} // namespace

void TouchDispatcher::Claim::hear(const std::function<void(const Touch&)>& callback, const Touch& touch) const
{
    if (!listener->removed_ && callback)
        guarded(callback, touch.shifted(shift));
}

/// Lists the listeners in the reverse of the drawing order.
void TouchDispatcher::collect(Node& node, Vec2 position, std::vector<Claim>& listeners)
{
    auto addChildren = [&](bool behind) {
        for (auto it = node.children_.rbegin(); it != node.children_.rend(); ++it)
            if (((*it)->z_ < 0) == behind)
                collect(**it, position, listeners);
    };
    bool inside = node.letsTouchIn(position);
    if (inside)
        addChildren(false);
    if (node.extras_)
        for (const auto& listener : node.extras_->touches)
            listeners.push_back({&node, listener, {}});
    if (inside)
        addChildren(true);
}

const Node* TouchDispatcher::buttonAt(Node& root, Vec2 position)
{
    std::vector<Claim> asked;
    collect(root, position, asked);
    return buttonAt(asked, position);
}

std::vector<const Node*> TouchDispatcher::buttonsIn(const Node& root)
{
    std::vector<const Node*> buttons;
    const auto isPressable = [](const TouchListenerPtr& listener) {
        return !listener->removed_ && listener->canPress && listener->canPress();
    };
    const std::function<void(const Node&)> look = [&](const Node& node) {
        if (!node.visible())
            return;
        if (node.extras_ && std::any_of(node.extras_->touches.begin(), node.extras_->touches.end(), isPressable))
            buttons.push_back(&node);
        for (const auto& child : node.children_)
            look(*child);
    };
    look(root);
    return buttons;
}

const Node* TouchDispatcher::buttonAt(const std::vector<Claim>& asked, Vec2 position)
{
    const Node* nearest = nullptr;
    float least = kFinger;
    for (const auto& [node, listener, shift] : asked) {
        if (listener->removed_ || !node->visibleOnStage())
            continue;
        if (listener->canPress && Stage::get().opening().holds(*node))
            continue;
        if (node->covers(position)) {
            if (listener->canPress)
                return listener->canPress() ? node : nullptr;
            if (listener->swallow && !listener->hearsDescendants)
                break;
        } else if (listener->canPress) {
            if (const auto miss = missedBy(*node, position); miss && *miss < least) {
                least = *miss;
                nearest = listener->canPress() ? node : nullptr; // a finger meant for a grey button presses no other
            }
        }
    }
    return nearest;
}

bool TouchDispatcher::accepts(Node& root, int id, Vec2 position)
{
    cancelled(id); // an earlier finger with this number, whose end was never reported
    return !comesTooSoon(position, buttonAt(root, position));
}

void TouchDispatcher::began(Node& root, int id, Vec2 position)
{
    std::vector<Claim> asked;
    collect(root, position, asked);
    const Node* button = buttonAt(asked, position);
    fingers_.push_back(std::make_unique<Finger>());
    Finger& finger = *fingers_.back();
    finger.touch = {id, position, position, position};
    finger.since = Stage::get().time();

    const Vec2 shift = button ? wayInto(*button, position) : Vec2{};
    const Node* swallower = nullptr;
    for (Claim& claim : asked) {
        TouchListener& listener = *claim.listener;
        bool covered =
            swallower && claim.node != swallower && !(listener.hearsDescendants && liesWithin(swallower, claim.node));
        if (!covered && isGrey(claim, position))
            finger.met = std::max(finger.met, Met::Button);
        const bool isNeighbour = listener.canPress && button && !liesWithin(button, claim.node) &&
                                 !liesWithin(claim.node, button); // the finger means only one of two buttons
        if (covered || isNeighbour || listener.removed_ || !listener.began)
            continue;
        if (Stage::get().opening().holds(*claim.node)) {
            if (listener.swallow && !listener.canPress && claim.node->covers(position))
                return; // a view that is about to show keeps the touch from what lies below
            continue;
        }
        if (listener.touch_ >= 0 && !giveWay(claim, position)) {
            if (listener.swallow && !swallower && keeps(claim, position))
                swallower = claim.node;
            continue;
        }
        if (claim.node == button)
            claim.shift = shift;
        bool claimed = false;
        guarded([&] {
            claimed = (!listener.canPress || listener.canPress()) && listener.began(finger.touch.shifted(claim.shift));
        });
        if (!claimed)
            continue;
        if (!listener.removed_) {
            listener.touch_ = id;
            finger.claims.push_back(claim);
        }
        if (listener.swallow && !swallower)
            swallower = claim.node;
    }
}

bool TouchDispatcher::isGrey(const Claim& claim, Vec2 position)
{
    const auto& [node, listener, shift] = claim;
    return !listener->removed_ && listener->canPress && node->visibleOnStage() && node->covers(position) &&
           !listener->canPress();
}

bool TouchDispatcher::keeps(const Claim& claim, Vec2 position)
{
    const auto& [node, listener, shift] = claim;
    if (listener->keeps)
        return listener->keeps(position);
    return node->visibleOnStage() && node->covers(position) && (!listener->canPress || listener->canPress());
}

bool TouchDispatcher::giveWay(const Claim& claim, Vec2 position)
{
    constexpr double kHolds = 1;
    TouchListener& listener = *claim.listener;
    const Finger* resting = finger(listener.touch_);
    if (!resting || !claim.node->covers(position))
        return false;
    const bool holdsPhone = listener.canPress && !(listener.outlasts && listener.outlasts()) &&
                            resting->touch.travelled() < kSamePlace && Stage::get().time() - resting->since >= kHolds;
    if (listener.givesWay ? !listener.givesWay() : !holdsPhone)
        return false;
    listener.touch_ = -1;
    guarded([&] { notify(listener.cancelled, resting->touch); });
    return true;
}

void TouchDispatcher::wheelTurned(Node& root, Vec2 position, Vec2 notches)
{
    std::vector<Claim> asked;
    collect(root, position, asked);
    const Node* above = nullptr;
    for (const auto& [node, listener, shift] : asked) {
        const bool isHere = node->visibleOnStage() && node->covers(position);
        const bool isCovered = above && !(listener->hearsDescendants && liesWithin(above, node));
        if (!isHere || isCovered || (listener->canPress && !listener->canPress()))
            continue;
        bool moves = false;
        if (listener->turned)
            guarded([&, &listener = listener] { moves = listener->turned(notches); });
        if (moves)
            return;
        if (listener->swallow && !above)
            above = node;
    }
}

/// Whether a tap comes so soon after another one at the same place that the player can't mean what lies there now. The
/// second half of a double tap is ignored when a view has come or gone in between, and on a button that needs a pause
/// (Node::needsPause). Such a button also ignores taps for a while after any button has been pressed there.
bool TouchDispatcher::comesTooSoon(Vec2 position, const Node* button)
{
    constexpr double kSecondTap = 0.3;
    if (!isSamePlace(position))
        return false;
    const bool isCostly = button && button->needsPause, needsPause = isCostly && lastTap_->met != Met::Nothing;
    const double least = needsPause ? kPause : isCostly || lastTap_->views != views_ ? kSecondTap : 0;
    const double now = Stage::get().time();
    if (now - lastTap_->time >= least)
        return false;
    if (needsPause || !isCostly) {
        lastTap_->time = now;
        lastTap_->isNew = true;
    }
    lastTap_->position = position;
    lastTap_->views = views_;
    return true;
}

/// Whether the last tap was at this place. Whoever goes on tapping while the scene changes is less exact.
bool TouchDispatcher::isSamePlace(Vec2 position) const
{
    return lastTap_ && lastTap_->position.distance(position) < (lastTap_->met == Met::OldScene ? kFinger : kSamePlace);
}

void TouchDispatcher::passOver(Vec2 position)
{
    lastTap_ = Tap{position, Stage::get().time(), views_, Met::OldScene};
}

void TouchDispatcher::frameEnded()
{
    if (lastTap_ && std::exchange(lastTap_->isNew, false))
        lastTap_->time = Stage::get().time();
}

void TouchDispatcher::sceneChanged()
{
    if (lastTap_)
        lastTap_->met = Met::OldScene;
    for (const auto& finger : fingers_)
        finger->met = Met::OldScene;
}

void TouchDispatcher::remember(const Finger& tap)
{
    const double now = Stage::get().time();
    const Vec2 position = tap.touch.position;
    const bool presses = std::any_of(tap.claims.begin(), tap.claims.end(), [&](const Claim& claim) {
        return claim.listener->canPress && claim.listener->touch_ == tap.touch.id;
    });
    Met met = std::max(tap.met, presses ? Met::Button : Met::Nothing);
    if (isSamePlace(position) && now - lastTap_->time < kPause)
        met = std::max(met, lastTap_->met);
    lastTap_ = Tap{position, now, views_, met};
}

void TouchDispatcher::moved(int id, Vec2 position)
{
    Finger* moving = finger(id);
    if (!moving || moving->touch.position == position)
        return;
    moving->touch.previous = moving->touch.position;
    moving->touch.position = position;
    const Touch touch = moving->touch;
    for (const Claim& claim : std::vector<Claim>(moving->claims))
        if (claim.listener->touch_ == id)
            claim.hear(claim.listener->moved, touch);
}

void TouchDispatcher::ended(int id, Vec2 position)
{
    if (Finger* lifted = finger(id)) {
        lifted->touch.previous = lifted->touch.position;
        lifted->touch.position = position;
        if (lifted->touch.travelled() < kSamePlace)
            remember(*lifted);
        const std::vector<Claim> tapped = lifted->claims;
        finish(id, &TouchListener::ended);
        if (std::any_of(tapped.begin(), tapped.end(), [](const Claim& claim) { return claim.listener->removed_; }))
            viewChanged();
    }
}

void TouchDispatcher::cancelled(int id)
{
    finish(id, &TouchListener::cancelled);
}

void TouchDispatcher::takeOver(TouchListener& taker)
{
    Finger* taken = finger(taker.touch_);
    if (!taken)
        return;
    const Touch touch = taken->touch;
    for (const Claim& claim : std::vector<Claim>(taken->claims)) {
        if (claim.listener.get() != &taker)
            cancel(claim, touch);
    }
}

void TouchDispatcher::takeBack(const Node& cover)
{
    std::vector<std::pair<Claim, Touch>> covered; // listed first, since a callback may change `fingers_`
    for (const auto& finger : fingers_)
        for (const Claim& claim : finger->claims)
            if (!claim.listener->removed_ && cover.liesAbove(*claim.node) &&
                !(claim.listener->outlasts && claim.listener->outlasts()))
                covered.emplace_back(claim, finger->touch);
    for (const auto& [claim, touch] : covered)
        cancel(claim, touch);
}

void TouchDispatcher::cancel(const Claim& claim, const Touch& touch)
{
    if (claim.listener->touch_ != touch.id)
        return;
    claim.listener->touch_ = -1;
    claim.hear(claim.listener->cancelled, touch);
}

TouchDispatcher::Finger* TouchDispatcher::finger(int id)
{
    for (const auto& finger : fingers_)
        if (finger->touch.id == id)
            return finger.get();
    return nullptr;
}

void TouchDispatcher::finish(int id, std::function<void(const Touch&)> TouchListener::*callback)
{
    auto found = std::find_if(fingers_.begin(), fingers_.end(), [&](const auto& f) { return f->touch.id == id; });
    if (found == fingers_.end())
        return;
    const std::unique_ptr<Finger> finished = std::move(*found);
    fingers_.erase(found);
    for (const Claim& claim : finished->claims) {
        TouchListener& listener = *claim.listener;
        if (listener.touch_ != id)
            continue;
        listener.touch_ = -1;
        claim.hear(listener.*callback, finished->touch);
    }
}
