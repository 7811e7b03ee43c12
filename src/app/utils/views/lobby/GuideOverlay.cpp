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

#include <algorithm>

namespace {

constexpr float kSmallFrame = 100;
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
        return visible() && (!isReady_ || !onPress || onPress(hole_.contains(touch.position)));
    };
    listener.ended = [this](const Touch& touch) {
        if (isReady_ && onRelease)
            onRelease(hole_.contains(touch.position));
    };
    listenTouch(std::move(listener));
}

// ---- The control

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
    addText(manner_.points ? hole_ | addFinger() : hole_);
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
}

void GuideOverlay::addMask()
{
    if (manner_.dim <= 0)
        return;
    auto shape = std::make_unique<NineSlice>("#ludo_guide_box.png");
    shape->setSize({hole_.width, hole_.height});
    shape->setPosition(hole_.x + hole_.width / 2, hole_.y + hole_.height / 2);
    auto* mask = add<Clip>(std::move(shape), 0.5f, true);
    mask->add<ColorLayer>(duskOfGame(), 255 * manner_.dim);
}

void GuideOverlay::addFrame()
{
    const bool isSmall = std::min(hole_.width, hole_.height) < kSmallFrame;
    auto* frame = add<NineSlice>(isSmall ? "#ludo_guide_cover2.png" : "#ludo_guide_cover.png");
    frame->setSize({hole_.width, hole_.height});
    frame->setPosition(hole_.x + hole_.width / 2, hole_.y + hole_.height / 2);
    constexpr float kSwells = 20;
    const float large = 1 + kSwells / std::max(hole_.width, hole_.height);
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

/// It comes from below, or from above where there is no room. Returns what it covers.
Rect GuideOverlay::addFinger()
{
    const std::vector<float>& place = step_.fingerPos;
    if (place.size() > 2 && place[2] == 1)
        return {};
    const Vec2 share = place.size() < 2 ? Vec2{0.5f, 0.5f} : Vec2{place[0], place[1]};
    auto* finger = add<Puppet>(kGuideFinger);
    finger->setPosition(hole_.x + hole_.width * share.x, hole_.y + hole_.height * share.y);
    const Vec2 tip = finger->position();
    const bool isFromAbove = tip.y < kGuideHand;
    if (isFromAbove)
        finger->setScale(1, -1);
    finger->play(1);
    finger_ = finger;
    return {tip.x, isFromAbove ? tip.y : tip.y - kGuideHand, 1, kGuideHand};
}

void GuideOverlay::removeFinger()
{
    for (const Ref<Node>& pointer : {frame_, finger_})
        if (pointer)
            pointer->remove();
}
