#include "app/product/baloot/views/guide/BalootGuide.h"

#include "app/MyApp.h"
#include "app/product/baloot/config/BalootConfigHelp.h"
#include "app/utils/models/UserData.h"

#include <algorithm>

namespace baloot {

namespace {

/// What a row of guide.json shows.
enum Type { Dialog = 1, Finger = 2, Explanation = 3 };

constexpr float kHintLasts = 3;

} // namespace

void BalootGuide::reach(Point point)
{
    if (isLearning())
        current()->stepManage({point});
}

void BalootGuide::start()
{
    if (!isLearning())
        return;
    app->userData->setGuide(0);
    current()->currentStep = Welcome;
    reach(Welcome);
}

void BalootGuide::stepManage(const std::vector<int>& steps)
{
    if (!std::count(steps.begin(), steps.end(), currentStep))
        return;
    app->userData->setGuide(currentStep);
    report(app->userData->getGuide());
    currentStage = kNoStage;
    showPoint();
}

const GuideStep* BalootGuide::stepAt(int point) const
{
    return BalootConfigHelp::getGuideById(point);
}

void BalootGuide::stageManage(int stage)
{
    const GuideStep* row = stepAt(stage);
    if (app->userData->isGuideNoForce(stage) || stage == currentStage || !row)
        return;
    currentStage = stage;
    app->userData->insertGuideNoForce(stage);
    removeGuideLayer();
    show(*row);
    report(app->userData->getGuide(), stage);
}

void BalootGuide::show(const GuideStep& row)
{
    switch (row.type) {
    case Dialog: return tell(row);
    case Finger: return showControl(row);
    case Explanation: return explain(row);
    }
}

/// Points at a control. A touch beside the control removes a hint. When the tutorial points at the training room, such
/// a touch ends the tutorial: the player may look around or play with a friend instead.
void BalootGuide::showControl(const GuideStep& row)
{
    const bool isHint = currentStage != kNoStage;
    GuideOverlay& overlay = pointAt(row, isHint ? kHintLasts : 0);
    overlay.onPress = [](bool isOnControl) { return !isOnControl; };
    overlay.onRelease = [this, isHint](bool inside) {
        if (inside)
            return;
        if (isHint)
            removeGuideLayer();
        else
            stepManage({AtTable});
    };
}

} // namespace baloot
