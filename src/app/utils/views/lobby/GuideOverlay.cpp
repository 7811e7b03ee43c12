#include "app/utils/views/lobby/GuideOverlay.h"

#include "app/utils/common/Effects.h"
#include "app/utils/views/common/Dusk.h"
#include "app/utils/views/lobby/GuideText.h"
#include "app/utils/views/lobby/LobbyStyle.h"
#include "engine/base/Errors.h"
#include "engine/base/Log.h"
#include "engine/layout/Puppet.h"
#include "engine/nodes/Clip.h"
#include "engine/nodes/ColorLayer.h"
#include "engine/nodes/NineSlice.h"
#include "engine/nodes/Sheets.h"
#include "engine/scene/Places.h"
#include "engine/scene/Stage.h"
#include "engine/scene/TouchDispatcher.h"

#include <algorithm>

namespace {

constexpr float kSmallFrame = 100;
constexpr float kAir = 24;           // from what is shown to the middle of the ring's line
constexpr float kEdge = 12;          // from there to the edge of the screen, at least
constexpr float kWithoutText = 0.3f; // seconds until touches count

/// Nobody can touch what a list has scrolled off the screen.
bool isInSight(const Node& control)
{
    const auto [width, height] = Stage::get().size();
    return control.visibleOnStage() && Rect{0, 0, width, height}.contains(middleOf(control));
}

} // namespace

void GuideOverlay::onEnter()
{
    Sheets::use(*this, "resources_sd/ludo_guide");
    seen_ = Stage::get().time();
    listen();
    follow();
    if (!control_)
        logLine("the tutorial has nothing to point at: no control %d", step_.tag);
    follow_ = every(0, [this] { follow(); });
    whenScreenChanges([this] { control_ = nullptr; }); // it has yet to be placed
}

void GuideOverlay::listen()
{
    TouchListener listener;
    listener.began = [this](const Touch& touch) {
        return visible() && (!isReady_ || !onPress || onPress(reaches(touch.position)));
    };
    listener.keeps = [this](Vec2 position) { return visible() && (!isReady_ || !onPress || !reaches(position)); };
    listener.ended = [this](const Touch& touch) {
        if (isReady_ && onRelease)
            onRelease(hole_.contains(touch.position));
    };
    listenTouch(std::move(listener));
}

// ---- The control

/// Neighbours look into the hole, too.
bool GuideOverlay::reaches(Vec2 position) const
{
    const Node* pressed =
        hole_.contains(position) && control_ ? TouchDispatcher::buttonAt(*Stage::get().scene(), position) : nullptr;
    while (pressed && pressed != control_.get())
        pressed = pressed->parent();
    return pressed;
}

Node* GuideOverlay::findControl(const Node& scene, const GuideStep& step)
{
    return scene.search([&](const Node& node) { return step.tag && node.tag() == step.tag && isInSight(node); });
}

/// A view may have built it anew.
void GuideOverlay::follow()
{
    constexpr double kLongestWay = 6; // Ludo's pieces take up to 5 seconds
    const Ref<Node> before = control_;
    if (!control_ || !isInSight(*control_))
        control_ = findControl(*parent(), step_);
    const bool isOnTop = control_ && !Cover::over(*control_);
    const bool isNew = isOnTop && !(visible() && before == control_);
    setVisible(isOnTop);
    if (isNew)
        appear();
    else if (!isOnTop)
        expire_.stop();
    const double now = Stage::get().time();
    if (control_)
        seen_ = now;
    else if (now - seen_ > kLongestWay)
        notify(onLost);
}

/// Builds all around the place where the control is now.
void GuideOverlay::appear()
{
    removeChildren();
    isReady_ = manner_.isReady;
    addHole();
    addMask();
    addFrame();
    addText(manner_.points ? ring_ | addFinger() : ring_);
    expire_.stop();
    if (manner_.lasts > 0)
        expire_ = delayCallBack(this, manner_.lasts, [this] { expire(); });
}

/// A finger that is on its way to the text must not fall on what lies below.
void GuideOverlay::expire()
{
    constexpr float kLateFinger = 0.5f;
    follow_.stop();
    removeChildren();
    delayCallBack(this, kLateFinger, [this] { remove(); });
}

// ---- What shows

void GuideOverlay::addHole()
{
    const float scale = step_.scale > 0 ? step_.scale / control_->scale() : 1;
    const Vec2 low = control_->toScreen({0, 0});
    const Vec2 high = control_->toScreen({control_->size().width, control_->size().height});
    const Vec2 middle = (low + high) * 0.5f;
    const float width = std::abs(high.x - low.x) * scale + float(step_.extend_left + step_.extend_right);
    const float height =
        std::abs(high.y - low.y) * scale + float(std::max(step_.extend_up, 0) + std::max(step_.extend_down, 0));
    const Size screen = Stage::get().size();
    hole_ = Rect{middle.x - width / 2, middle.y - height / 2, width, height} & Rect{0, 0, screen.width, screen.height};
    const Rect around{hole_.x - kAir, hole_.y - kAir, hole_.width + 2 * kAir, hole_.height + 2 * kAir};
    ring_ = around & Rect{kEdge, kEdge, screen.width - 2 * kEdge, screen.height - 2 * kEdge};
}

/// Between what is shown and the ring the dusk is at its thickest, so that no neighbour looks in.
void GuideOverlay::addMask()
{
    if (manner_.dim <= 0)
        return;
    constexpr float kThick = 0.7f;
    const auto addDusk = [this](std::unique_ptr<Node> dusk) {
        add<Clip>(makeBox(hole_), 0.5f, true)->add(std::move(dusk));
    };
    addDusk(std::make_unique<ColorLayer>(duskOfGame(), 255 * manner_.dim));
    auto thick = std::make_unique<Clip>(makeBox(ring_), 0.5f);
    thick->add<ColorLayer>(duskOfGame(), 255 * kThick);
    addDusk(std::move(thick));
}

std::unique_ptr<Node> GuideOverlay::makeBox(const Rect& area)
{
    auto box = std::make_unique<NineSlice>("#ludo_guide_box.png");
    box->setSize({area.width, area.height});
    box->setPosition(area.x + area.width / 2, area.y + area.height / 2);
    return box;
}

void GuideOverlay::addFrame()
{
    const bool isSmall = std::min(hole_.width, hole_.height) < kSmallFrame;
    const float glow = isSmall ? 11 : 26; // around the ring's line
    auto* frame = add<NineSlice>(isSmall ? "#ludo_guide_cover2.png" : "#ludo_guide_cover.png");
    frame->setSize({ring_.width + 2 * glow, ring_.height + 2 * glow});
    frame->setPosition(ring_.x + ring_.width / 2, ring_.y + ring_.height / 2);
    constexpr float kSwells = 12; // and stays on the screen
    const float large = 1 + kSwells / std::max(ring_.width, ring_.height);
    if (manner_.points)
        frame->run(forever(sequence(scaleTo(0.5f, large), scaleTo(0.5f, 1))));
    frame_ = frame;
}

void GuideOverlay::addText(const Rect& about)
{
    const auto isReady = [this] { isReady_ = true; };
    if (step_.text.empty() || LobbyStyle::text(step_.text[0]).empty()) {
        delayCallBack(this, kWithoutText, isReady);
        return;
    }
    Node* box = addGuideText(*this, LobbyStyle::text(step_.text[0]));
    placeGuideText(*box, about);
    if (!finger_)
        addTapSign(*box);
    GlobalPopViewAction(box, isReady);
}

/// It taps at a corner, beside the word, and the hand comes from the side that has room for it. Returns what it covers.
Rect GuideOverlay::addFinger()
{
    constexpr float kCorner = 0.8f, kLean = -48;
    const std::vector<float>& place = step_.fingerPos;
    if (place.size() > 2 && place[2] == 1)
        return {};
    const bool isSmall = std::min(hole_.width, hole_.height) < kSmallFrame;
    Vec2 share = isSmall ? Vec2{0.5f, 0.5f} : Vec2{kCorner, 1 - kCorner};
    if (place.size() > 1)
        share = {place[0], place[1]};
    const auto tipAt = [this](Vec2 share) {
        return Vec2{hole_.x + hole_.width * share.x, hole_.y + hole_.height * share.y};
    };
    const bool isFromLeft = tipAt(share).x + kGuideHand > Stage::get().size().width;
    const bool isFromAbove = tipAt(share).y < kGuideHand;
    if (place.size() < 2)
        share = {isFromLeft ? 1 - share.x : share.x, isFromAbove ? 1 - share.y : share.y};
    const Vec2 tip = tipAt(share), side{isFromLeft ? -1.0f : 1.0f, isFromAbove ? -1.0f : 1.0f};
    auto* finger = add<Puppet>(kGuideFinger);
    finger->setPosition(tip);
    finger->setScale(side.x, side.y);
    finger->setRotation(kLean * side.x * side.y);
    finger->play(1);
    finger_ = finger;
    return {isFromLeft ? tip.x - kGuideHand : tip.x, isFromAbove ? tip.y : tip.y - kGuideHand, kGuideHand, kGuideHand};
}

void GuideOverlay::removeFinger()
{
    for (const Ref<Node>& pointer : {frame_, finger_})
        if (pointer)
            pointer->remove();
}
