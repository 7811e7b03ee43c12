#include "app/utils/views/guide/GuideOverlay.h"

#include "app/utils/common/Effects.h"
#include "app/utils/common/KW.h"
#include "app/utils/views/common/Dusk.h"
#include "app/utils/views/guide/GuideText.h"
#include "app/utils/views/lobby/LobbyStyle.h"
#include "engine/base/Errors.h"
#include "engine/base/Log.h"
#include "engine/layout/Puppet.h"
#include "engine/nodes/Clip.h"
#include "engine/nodes/ColorLayer.h"
#include "engine/nodes/NineSlice.h"
#include "engine/nodes/Sheets.h"
#include "engine/scene/Opening.h"
#include "engine/scene/Places.h"
#include "engine/scene/Stage.h"
#include "engine/scene/TouchDispatcher.h"

#include <algorithm>
#include <typeinfo>
#include <utility>

namespace {

constexpr float kAir = 24;
constexpr float kEdge = 12, kThinEdge = 4; // how near a wide and a thin ring may come to the edge of the screen
constexpr float kWithoutText = 0.3f;       // seconds until touches count, if there is no text

/// Draws a node a second time, in its place but above the dusk.
class Above : public Node {
public:
    explicit Above(Node& node) : node_(&node) {}

protected:
    void drawTree(Renderer& renderer, const Affine& parentToScreen, float) override
    {
        if (node_)
            drawBorrowed(*node_, renderer, parentToScreen * transform());
    }

private:
    const Ref<Node> node_;
};

bool hasPicture(const Node& node)
{
    return typeid(node) != typeid(Node) || node.search([](const Node& part) { return typeid(part) != typeid(Node); });
}

/// Whether a control is small. `control`: its rectangle, with a margin of `around` on each side.
bool isSmall(const Rect& control, float around = 0)
{
    constexpr float kSmall = 100;
    return std::min(control.width, control.height) < kSmall + 2 * around;
}

/// Whether a large control stands so near to one side of the screen that a wide ring would cut through it. What reaches
/// from side to side doesn't count.
bool isAtSide(const Rect& control)
{
    return !isSmall(control) && (control.x < kEdge) != (control.right() > Stage::get().size().width - kEdge);
}

Rect grow(const Rect& area, float by)
{
    return {area.x - by, area.y - by, area.width + 2 * by, area.height + 2 * by};
}

bool isInSight(const Node& control)
{
    const auto [width, height] = Stage::get().size();
    return control.visibleOnStage() && Rect{0, 0, width, height}.contains(middleOf(control));
}

Node* findInSight(const Node& scene, int tag)
{
    return scene.search([=](const Node& node) { return tag && node.tag() == tag && isInSight(node); });
}

} // namespace

void GuideOverlay::onEnter()
{
    Sheets::use(*this, "resources_sd/ludo_guide");
    followed_ = Stage::get().time();
    listen();
    follow();
    if (!control_)
        logLine("the tutorial has nothing to point at: no control %d", step_.tag);
    follow_ = every(0, [this] { follow(); });
    whenScreenChanges([this] { control_ = nullptr; }); // follow() finds the control at its new place
}

void GuideOverlay::listen()
{
    TouchListener listener;
    listener.began = [this](const Touch& touch) {
        return visible() && !isSpared(touch.position) && (!isReady_ || !onPress || onPress(reaches(touch.position)));
    };
    listener.keeps = [this](Vec2 position) {
        return visible() && !isSpared(position) && (!isReady_ || !onPress || !reaches(position));
    };
    listener.ended = [this](const Touch& touch) {
        if (isReady_ && onRelease)
            onRelease(hole_.contains(touch.position));
    };
    listenTouch(std::move(listener));
}

// ---- Following the control

/// Whether a touch here reaches the control, and not a neighbour that shows in the hole, too. If the player has to rub
/// the control, the touch may also begin beside it, but not on another button.
bool GuideOverlay::reaches(Vec2 position) const
{
    if (!control_ || !(step_.rubbed || ring_.contains(position)))
        return false;
    const Node* pressed = TouchDispatcher::buttonAt(*Stage::get().scene(), position);
    if (!pressed)
        return step_.rubbed;
    while (pressed && pressed != control_.get())
        pressed = pressed->parent();
    return pressed;
}

/// Whether a touch here presses a button in what the step leaves in sight.
bool GuideOverlay::isSpared(Vec2 position) const
{
    const Node* spared = findInSight(*parent(), step_.spared);
    const Node* pressed = spared ? TouchDispatcher::buttonAt(*Stage::get().scene(), position) : nullptr;
    while (pressed && pressed != spared)
        pressed = pressed->parent();
    return pressed;
}

Node* GuideOverlay::findControl(const Node& scene, const GuideStep& step)
{
    return findInSight(scene, step.tag);
}

void GuideOverlay::follow()
{
    constexpr double kLongestWay = 6;  // seconds for which a control may be away: Ludo's pieces move for up to 5
    constexpr double kLongestStep = 1; // the most seconds that a slow frame counts for
    const Ref<Node> before = control_;
    if (!control_ || !isInSight(*control_))
        control_ = findControl(*parent(), step_);
    const bool isOnTop = control_ && !Cover::over(*control_);
    const bool isNew = isOnTop && !(visible() && before == control_);
    setVisible(isOnTop);
    if (isNew)
        dim();
    else if (!isOnTop)
        expire_.stop();
    if (isOnTop && !isShown_)
        appearOnceStill();
    const double now = Stage::get().time();
    missing_ = control_ ? 0 : missing_ + std::min(now - followed_, kLongestStep);
    followed_ = now;
    if (missing_ > kLongestWay)
        notify(onLost);
}

/// Shows the ring and the text when the control has come to rest. A popup may still be moving with it, or wait for its
/// pictures.
void GuideOverlay::appearOnceStill()
{
    constexpr double kPatience = 0.6; // seconds after which a moving control counts as still: some never rest
    const double now = Stage::get().time();
    const Rect before = std::exchange(area_, areaOf(*control_));
    if (!control_->screenTransform().invertible() || Stage::get().opening().holds(*control_)) {
        since_ = now; // kPatience counts from when the control begins to appear
        area_ = {};
    } else if (area_ == before || now - since_ > kPatience) {
        appear();
    }
}

void GuideOverlay::dim()
{
    removeChildren();
    isReady_ = isShown_ = false;
    hole_ = {};
    since_ = Stage::get().time();
    sight_ = add<Node>();
    sight_->add<ColorLayer>(duskOfGame(), kGuideDim);
    spare();
}

/// Draws above the dusk what the step leaves in sight.
void GuideOverlay::spare()
{
    if (Node* spared = findInSight(*parent(), step_.spared))
        sight_->add<Above>(*spared);
}

void GuideOverlay::appear()
{
    isShown_ = true;
    isReady_ = manner_.isReady;
    placeHole();
    light();
    addText(manner_.points ? ring_ | addFinger() : ring_);
    expire_.stop();
    if (manner_.lasts > 0)
        expire_ = delayCallBack(this, manner_.lasts, [this] { expire(); });
}

/// Removes all that shows, and the overlay half a second later: a finger that is on its way to the text must not press
/// what lies below.
void GuideOverlay::expire()
{
    constexpr float kLateFinger = 0.5f;
    follow_.stop();
    removeChildren();
    delayCallBack(this, kLateFinger, [this] { remove(); });
}

// ---- The hole, the ring, the text and the finger

void GuideOverlay::placeHole()
{
    const float scale = step_.scale > 0 ? step_.scale / control_->scale() : 1;
    const Vec2 middle = middleOf(*control_);
    const float width = area_.width * scale + float(step_.extend_left + step_.extend_right);
    const float height = area_.height * scale + float(std::max(step_.extend_up, 0) + std::max(step_.extend_down, 0));
    const Rect screen{0, 0, Stage::get().size().width, Stage::get().size().height};
    hole_ = Rect{middle.x - width / 2, middle.y - height / 2, width, height} & screen;
    const bool isClose = isAtSide(hole_);
    ring_ = isClose ? hole_ & grow(screen, -kThinEdge) : grow(hole_, kAir) & grow(screen, -kEdge);
    isThin_ = isClose || isSmall(ring_, kAir);
}

/// Draws the control alone above the dusk, so that none of its neighbours shows. If its surroundings matter, too, or if
/// it is an area without a picture, the dusk has a hole instead.
void GuideOverlay::light()
{
    sight_->removeChildren();
    const bool isArea = step_.surroundings || !hasPicture(*control_);
    Node& dusk = isArea ? *sight_->add<Clip>(makeGround(ring_), 0.5f, true) : *sight_;
    dusk.add<ColorLayer>(duskOfGame(), kGuideDim);
    spare();
    addRing(!isArea);
    if (!isArea)
        sight_->add<Above>(*control_);
}

std::unique_ptr<Node> GuideOverlay::makeGround(const Rect& area) const
{
    return makeGuideBox(isThin_ ? "#ludo_guide_ground2.png" : "#ludo_guide_ground.png", area);
}

void GuideOverlay::addRing(bool isFilled)
{
    constexpr float kGroundOpacity = 0.8f * 255;
    constexpr float kSwells = 12; // points by which the ring swells: kEdge has room for them
    const float glow = isThin_ ? 11 : 26;
    frame_ = sight_->add<Node>();
    frame_->setPosition(middleOf(ring_));
    const Rect line{-ring_.width / 2, -ring_.height / 2, ring_.width, ring_.height};
    if (isFilled) {
        Node* ground = frame_->add(makeGround(line));
        ground->setColor(duskOfGame());
        ground->setOpacity(kGroundOpacity);
    }
    frame_->add(makeGuideBox(isThin_ ? "#ludo_guide_cover2.png" : "#ludo_guide_cover.png",
                             {line.x - glow, line.y - glow, line.width + 2 * glow, line.height + 2 * glow}));
    const float large = 1 + kSwells / std::max(ring_.width, ring_.height);
    if (manner_.points)
        frame_->run(forever(sequence(scaleTo(0.5f, large), scaleTo(0.5f, 1))));
}

void GuideOverlay::addText(Rect about)
{
    const auto isReady = [this] { isReady_ = true; };
    if (step_.text.empty() || LobbyStyle::text(step_.text[0]).empty()) {
        delayCallBack(this, kWithoutText, isReady);
        return;
    }
    Node* box = addGuideText(*this, LobbyStyle::text(step_.text[0]));
    if (const Node* spared = findInSight(*parent(), step_.spared))
        about = about | areaOf(*spared);
    placeGuideText(*box, about, step_.textBelow);
    if (!finger_)
        addTapSign(*box);
    GlobalPopViewAction(box, isReady);
}

/// Adds a finger that taps at the control. The hand comes from the side that has room for it. Returns the area that it
/// covers, which is empty if the step wants no finger.
Rect GuideOverlay::addFinger()
{
    constexpr float kLean = -48;
    constexpr float kUpright = 80, kBelow = 100; // the space that the hand needs beside and below its tip
    const std::vector<float>& place = step_.fingerPos;
    if (place.size() > 2 && place[2] == 1)
        return {};
    const bool isTold = place.size() > 1, isPoint = area_.empty(); // a control without a size, such as a piece of Ludo
    const float corner = isPoint ? 0.65f : isSmall(area_) ? 0.92f : 0.8f;
    Vec2 share = isTold ? Vec2{place[0], place[1]} : Vec2{corner, 1 - corner};
    const auto tipAt = [&area = isTold || isPoint ? hole_ : area_](Vec2 share) {
        return Vec2{area.x + area.width * share.x, area.y + area.height * share.y};
    };
    const float aside = Stage::get().size().width - tipAt(share).x;
    const bool isFromLeft = aside < kUpright;
    const bool isFromAbove = tipAt(share).y < kBelow;
    if (!isTold)
        share = {isFromLeft ? 1 - share.x : share.x, isFromAbove ? 1 - share.y : share.y};
    const Vec2 tip = tipAt(share), side{isFromLeft ? -1.0f : 1.0f, isFromAbove ? -1.0f : 1.0f};
    auto* finger = sight_->add<Puppet>(kGuideFinger);
    finger->setName("finger");
    finger->setPosition(tip);
    finger->setScale(side.x, side.y);
    const float lean = isFromLeft ? 1 : std::min((aside - kUpright) / (kGuideHand - kUpright), 1.0f);
    finger->setRotation(kLean * lean * side.x * side.y);
    finger->play(1);
    finger_ = finger;
    return {isFromLeft ? tip.x - kGuideHand : tip.x, isFromAbove ? tip.y : tip.y - kGuideHand, kGuideHand, kGuideHand};
}

void GuideOverlay::removeFinger()
{
    KW::remove(frame_);
    KW::remove(finger_);
}

void GuideOverlay::clearSight()
{
    if (visible() && !isShown_ && control_)
        appear();
    KW::remove(sight_);
}
