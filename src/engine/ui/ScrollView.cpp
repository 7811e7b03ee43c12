#include "engine/ui/ScrollView.h"

#include "engine/base/Errors.h"
#include "engine/layout/LayoutFile.h"
#include "engine/nodes/Drawing.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Stage.h"
#include "engine/ui/Glide.h"

#include <cmath>

namespace {

constexpr float kTapTravel = 10;   // points; a finger that goes further drags
constexpr float kRestlessStep = 2; // points in a frame; when rows pass faster, nobody means to tap one
constexpr float kStretch = 0.4f;   // the share of a finger's way that the content follows beyond an end
constexpr double kSpeedSpan = 0.1; // seconds over which a finger's speed is measured
constexpr double kShortestSpan = 1 / 60.0;
constexpr float kFastest = 6000; // the highest speed of a finger that counts, in points a second
constexpr float kOverhang = 30;  // children up to so many points beyond the view are drawn, too

float dragged(float scrolled, float change, float most, bool bounce)
{
    float wanted = scrolled + change, end = std::clamp(wanted, 0.0f, most);
    if (!bounce || most <= 0)
        return end;
    if (std::fabs(wanted - end) <= std::fabs(scrolled - end))
        return wanted;
    float free = std::clamp(scrolled, 0.0f, most) == scrolled ? end : scrolled;
    return free + (wanted - free) * kStretch;
}

} // namespace

class ScrollView::Content : public Node {
public:
    explicit Content(ScrollView& view) : view_(view) {}

protected:
    void onChildrenChanged() override { view_.placeChildren(); }
    Size roomInside() const override { return view_.roomOfChild(); }

    void drawTree(Renderer& renderer, const Affine& parentToScreen, float parentAlpha) override
    {
        Size view = view_.size();
        Vec2 corner = -position();
        Rect shown{corner.x - kOverhang, corner.y - kOverhang, view.width + 2 * kOverhang, view.height + 2 * kOverhang};
        Affine toScreen = parentToScreen * transform();
        for (Node* child : children())
            if (shown.intersects(child->reach()))
                drawTreeOf(*child, renderer, toScreen, parentAlpha);
    }

private:
    ScrollView& view_;
};

ScrollView::ScrollView(Direction direction) : direction_(direction)
{
    setAnchor({0.5f, 0.5f});
    content_ = add<Content>(*this);
    TouchListener listener;
    listener.hearsDescendants = true;
    listener.began = [this](const Touch& touch) { return touchBegan(touch); };
    listener.moved = [this](const Touch& touch) { touchMoved(touch); };
    listener.ended = listener.cancelled = [this](const Touch&) { touchLeft(); };
    listener.turned = [this](Vec2 notches) { return wheelTurned(notches); };
    touch_ = listenTouch(listener);
}

/// Returns the node that holds the children: the content, or the view itself while the content is being added.
const Node& ScrollView::home() const
{
    return content_ ? *content_ : static_cast<const Node&>(*this);
}

// ---- Sizes and appearance

void ScrollView::setDirection(Direction direction)
{
    direction_ = direction;
    resize(size(), wanted_);
    placeChildren();
}

void ScrollView::setSize(Size size)
{
    resize(size, wanted_);
    placeChildren();
}

void ScrollView::setInnerSize(Size size)
{
    resize(this->size(), size);
}

void ScrollView::growOnTop(float height)
{
    const float before = content_->size().height;
    wanted_.height += height;
    content_->setSize({content_->size().width, std::max(wanted_.height, size().height)});
    const float grown = content_->size().height - before;
    grown_ += grown;
    for (Moment& moment : trail_)
        moment.scrolled.y += grown;
}

void ScrollView::resize(Size view, Size wanted)
{
    Vec2 kept = scrolled(), before = scrollable();
    Node::setSize(view);
    background_.setSize(view);
    background_.setPosition(view.width / 2, view.height / 2);
    wanted_ = wanted;
    content_->setSize({std::max(wanted.width, view.width), std::max(wanted.height, view.height)});

    Vec2 most = scrollable();
    content_->setPosition(-std::clamp(kept.x, 0.0f, most.x), std::clamp(kept.y, 0.0f, most.y) - most.y);
    if (gliding_ && (most.x < before.x || most.y < before.y))
        play(wait(0)); // ends the glide, which may be heading beyond the new end
}

void ScrollView::setBar(bool bar)
{
    bar_ = bar;
    changed();
}

void ScrollView::setBackground(const std::string& picture)
{
    background_.setPicture(picture);
    changed();
}

void ScrollView::setMiddle(Rect middle)
{
    background_.setMiddle(middle);
    changed();
}

// ---- Moving the content

Vec2 ScrollView::scrollable() const
{
    Size inner = content_->size(), view = size();
    return {horizontal() ? inner.width - view.width : 0, vertical() ? inner.height - view.height : 0};
}

Vec2 ScrollView::scrolled() const
{
    return {-offset().x, offset().y + scrollable().y};
}

void ScrollView::setScrolled(Vec2 scrolled)
{
    Vec2 place{-scrolled.x, scrolled.y - scrollable().y};
    if (place == offset())
        return;
    content_->setPosition(place);
    notify(onScroll);
}

Vec2 ScrollView::percent() const
{
    Vec2 now = scrolled(), most = scrollable();
    return {most.x > 0 ? now.x / most.x * 100 : 0, most.y > 0 ? now.y / most.y * 100 : 0};
}

void ScrollView::scrollTo(Vec2 percent, float seconds, Ease kind)
{
    // The place to scroll to. It is worked out anew at each step, since the content may grow meanwhile.
    auto target = [this, percent] {
        Vec2 most = scrollable();
        return Vec2{most.x * std::clamp(percent.x, 0.0f, 100.0f) / 100,
                    most.y * std::clamp(percent.y, 0.0f, 100.0f) / 100};
    };
    halt();
    if (seconds <= 0) {
        setScrolled(target());
        rest();
        return;
    }
    Vec2 from = scrolled();
    play(ease(kind, tween(seconds, 0, 1, [=](Node&, float way) {
                  const Vec2 start = from + Vec2{0, grown_};
                  setScrolled(start + (target() - start) * way);
              })));
}

/// Lets the content move on after the finger has dragged or stopped it. `speed` is how fast scrolled() has changed
/// under the finger, in points a second.
void ScrollView::letGo(Vec2 speed)
{
    if (step() > 0)
        return turn(speed);
    Vec2 from = scrolled(), most = scrollable();
    Glide x(from.x, speed.x, 0, most.x, bounce_), y(from.y, speed.y, 0, most.y, bounce_);
    float seconds = std::max(x.duration(), y.duration());
    play(tween(seconds, 0, seconds, [=](Node&, float now) {
        Vec2 next{x.at(now), y.at(now) + grown_};
        lastStep_ = next.distance(scrolled());
        setScrolled(next);
    }));
    gliding_ = seconds > 0;
}

/// Moves on to the next place to rest after a flick, and to the nearest one after a slow push.
void ScrollView::turn(Vec2 speed)
{
    constexpr float kFlick = 300; // points a second
    constexpr float kSeconds = 0.3f;
    const auto share = [this](float scrolled, float speed, float most) {
        const float place = scrolled / step();
        const float next = std::fabs(speed) < kFlick ? std::round(place)
                           : speed > 0               ? std::ceil(place)
                                                     : std::floor(place);
        return most > 0 ? 100 * next * step() / most : 0;
    };
    const Vec2 now = scrolled(), most = scrollable();
    scrollTo({share(now.x, speed.x, most.x), share(now.y, speed.y, most.y)}, kSeconds);
}

void ScrollView::play(const Action& movement)
{
    halt();
    movement_ = content_->run(sequence(movement, call([this] {
                                           halt();
                                           rest();
                                       })));
}

void ScrollView::halt()
{
    grown_ = 0;
    movement_.stop();
    gliding_ = false;
}

void ScrollView::rest()
{
    notify(onRest);
}

// ---- Touches and the mouse wheel

void ScrollView::setTouchEnabled(bool enabled)
{
    touchEnabled_ = enabled;
}

bool ScrollView::letsTouchIn(Vec2 point) const
{
    return covers(point) && !(gliding_ && lastStep_ > kRestlessStep);
}

bool ScrollView::touchBegan(const Touch& touch)
{
    if (!touchEnabled_ || !covers(touch.position) || !visibleOnStage())
        return false;
    caught_ = movement_.running();
    halt();
    dragging_ = false;
    trail_ = {{Stage::get().time(), scrolled()}};
    return true;
}

void ScrollView::touchMoved(const Touch& touch)
{
    if (!touchEnabled_)
        return;
    Vec2 now = toLocal(touch.position);
    if (!dragging_) {
        if (!isDrag(now - toLocal(touch.start)))
            return;
        dragging_ = true;
        Stage::get().takeTouch(*touch_);
    }
    halt();
    Vec2 step = now - toLocal(touch.previous), from = scrolled(), most = scrollable();
    setScrolled({dragged(from.x, -step.x, most.x, bounce_), dragged(from.y, step.y, most.y, bounce_)});
    double time = Stage::get().time();
    while (!trail_.empty() && time - trail_.front().time > kSpeedSpan)
        trail_.erase(trail_.begin());
    trail_.push_back({time, scrolled()});
}

bool ScrollView::isDrag(Vec2 travel) const
{
    float x = std::fabs(travel.x), y = std::fabs(travel.y);
    Vec2 most = scrollable();
    return (x > kTapTravel && x >= y && most.x > 0) || (y > kTapTravel && y >= x && most.y > 0);
}

void ScrollView::touchLeft()
{
    if (!dragging_ && !caught_)
        return;
    Vec2 speed = dragging_ ? fingerSpeed() : Vec2{};
    dragging_ = caught_ = false;
    letGo(speed);
}

/// Scrolls with the mouse wheel. Most wheels only turn up and down: in a view that scrolls sideways, turning down moves
/// on in the direction of reading.
bool ScrollView::wheelTurned(Vec2 notches)
{
    constexpr float kSeconds = 0.15f, kNotch = 120;
    const Vec2 most = scrollable();
    const bool isMirrored = screenTransform().a < 0, readsLeft = LayoutFile::isFromRight() && !isMirrored;
    Vec2 way{isMirrored ? -notches.x : notches.x, -notches.y};
    if (most.y <= 0)
        way = {way.x + (readsLeft ? -way.y : way.y), 0};
    if (most.x <= 0)
        way.x = 0;
    if (!touchEnabled_ || way == Vec2{})
        return false;
    if (dragging_)
        return true;
    const Vec2 from = scrolled(), wanted = (turning_.running() ? turnedTo_ + Vec2{0, grown_} : from) +
                                           way * (step() > 0 ? step() : kNotch);
    turnedTo_ = {std::clamp(wanted.x, 0.0f, most.x), std::clamp(wanted.y, 0.0f, most.y)};
    play(ease(Ease::SineOut, tween(kSeconds, 0, 1, [this, from, to = turnedTo_](Node&, float share) {
                  setScrolled(from + (to - from) * share + Vec2{0, grown_});
              })));
    turning_ = movement_;
    return true;
}

Vec2 ScrollView::fingerSpeed() const
{
    const Moment &first = trail_.front(), &last = trail_.back();
    if (Stage::get().time() - last.time > kSpeedSpan)
        return {}; // the finger has rested before it left
    Vec2 speed = (last.scrolled - first.scrolled) * float(1 / std::max(last.time - first.time, kShortestSpan));
    return {std::clamp(speed.x, -kFastest, kFastest), std::clamp(speed.y, -kFastest, kFastest)};
}

// ---- Drawing

Rect ScrollView::ownReach() const
{
    return {0, 0, size().width, size().height};
}

void ScrollView::drawTree(Renderer& renderer, const Affine& parentToScreen, float parentAlpha)
{
    if (!visible())
        return;
    Affine toScreen = parentToScreen * transform();
    float alpha = ownAlpha(parentAlpha);
    background_.setColor(color());
    drawTreeOf(background_, renderer, toScreen, alpha);
    renderer.clipTo(toScreen, ownReach());
    drawTreeOf(*content_, renderer, toScreen, cascadesOpacity() ? alpha : parentAlpha);
    renderer.unclip();
    if (bar_)
        drawBars(renderer, toScreen, alpha);
}

void ScrollView::drawBars(Renderer& renderer, const Affine& toScreen, float alpha)
{
    constexpr float kRadius = 3, kGap = 6, kShortest = 30;
    const Color colour{120, 110, 130, 150};
    const Size view = size();
    const Vec2 now = scrolled(), most = scrollable();
    auto bar = [&](float scrolled, float way, float side) {
        float room = side - 2 * kGap, length = std::max(room * side / (side + way), kShortest);
        float start = kGap + (room - length) * std::clamp(scrolled / way, 0.0f, 1.0f);
        return std::pair{start, start + length};
    };
    Drawing bars;
    if (most.x > 0) {
        auto [left, right] = bar(now.x, most.x, view.width);
        bars.segment({left, kGap}, {right, kGap}, kRadius, colour);
    }
    if (most.y > 0) {
        auto [top, bottom] = bar(now.y, most.y, view.height);
        const float x = LayoutFile::isFromRight() ? kGap : view.width - kGap;
        bars.segment({x, view.height - top}, {x, view.height - bottom}, kRadius, colour);
    }
    drawTreeOf(bars, renderer, toScreen, alpha);
}
