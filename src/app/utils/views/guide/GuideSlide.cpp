#include "app/utils/views/guide/GuideSlide.h"

#include "app/utils/views/common/Dusk.h"
#include "app/utils/views/guide/GuideText.h"
#include "app/utils/views/lobby/LobbyStyle.h"
#include "engine/base/Errors.h"
#include "engine/layout/Puppet.h"
#include "engine/nodes/Clip.h"
#include "engine/nodes/ColorLayer.h"
#include "engine/nodes/NineSlice.h"
#include "engine/nodes/Sheets.h"
#include "engine/scene/Places.h"

namespace {

constexpr float kFingerScale = 0.7f, kRest = 0.3f, kWay = 0.8f, kBetween = 1;

} // namespace

GuideSlide::GuideSlide(const Node& control, Rect goal, std::vector<std::string> texts)
    : control_(areaOf(control)), goal_(goal), texts_(std::move(texts))
{
}

void GuideSlide::onEnter()
{
    Sheets::use(*this, "resources_sd/ludo_guide");
    TouchListener listener; // lets only touches on the control through, and no further touch once it is being dragged
    listener.keeps = [this](Vec2 position) { return hasBegun_ || !control_.contains(position); };
    listener.began = [keeps = listener.keeps](const Touch& touch) { return keeps(touch.position); };
    listenTouch(std::move(listener));
    addMask();
    addTexts();
    showWay();
}

void GuideSlide::addMask()
{
    auto holes = std::make_unique<Node>();
    shape_ = holes->add(makeGuideBox("#ludo_guide_box.png", control_));
    holes->add(makeGuideBox("#ludo_guide_box.png", goal_));
    add<Clip>(std::move(holes), 0.5f, true)->add<ColorLayer>(duskOfGame(), kGuideDim);
    frame_ = add(makeGuideBox("#ludo_guide_cover.png", control_));
    add(makeGuideBox("#ludo_guide_cover.png", goal_));
}

void GuideSlide::addTexts()
{
    std::string all;
    for (const std::string& text : texts_)
        all += (all.empty() ? "" : "\n") + LobbyStyle::text(text);
    Rect way = control_ | goal_;
    way.y -= kGuideHand;
    way.height += kGuideHand;
    placeGuideText(*addGuideText(*this, all), way);
}

void GuideSlide::showWay()
{
    auto* finger = add<Puppet>(kGuideFinger);
    finger->setScale(kFingerScale);
    finger->play(1);
    finger->run(forever(
        sequence(place(middleOf(control_)), wait(kRest), ::moveTo(kWay, middleOf(goal_)), wait(kRest + kBetween))));
    finger_ = finger;
}

void GuideSlide::beginDrag()
{
    hasBegun_ = true;
    for (const Ref<Node>& part : {shape_, frame_, finger_})
        if (part)
            part->remove();
}

bool GuideSlide::endDrag(Vec2 point)
{
    const bool isThere = goal_.contains(point);
    if (hasBegun_)
        notify(isThere ? onDone : onFailed);
    return isThere;
}
