#include "app/product/ludo/views/guide/LudoGuide.h"

#include "app/MyApp.h"
#include "app/product/ludo/common/LudoEntries.h"
#include "app/product/ludo/common/RoomKind.h"
#include "app/product/ludo/config/LudoConfigHelp.h"
#include "app/product/ludo/views/TolvaneOfflineScene.h"
#include "app/product/ludo/views/guide/Hints.h"
#include "app/product/ludo/views/popup/PopUpLudoAlert.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/ExitFlow.h"
#include "app/utils/event/GameEvent.h"
#include "app/utils/models/UserData.h"
#include "app/utils/network/HttpRpcCode.h"
#include "app/utils/views/common/PopUpBase.h"
#include "app/utils/views/lobby/GuideOverlay.h"
#include "packages/mvc/ViewBase.h"

#include <algorithm>

namespace ludo {

namespace {

/// What a row of the table shows.
enum Type { Question = 1, Finger = 2, Explanation = 3, Pause = 4 };
enum { kPointZ = 200, kExplainZ = 131, kQuestionZ = 1001 };

constexpr int kAwardPoint = 50, kLastPoint = 51;

// ---- Hints
/// From here on a hint goes by itself, and nearly all go with a touch beside them.
constexpr int kFirstShort = HeadHint, kLastTouchable = RulesHint;
constexpr float kShort = 4;
constexpr float kDim = 0.6f;

/// Who reads the warning about the third six goes on with a touch, a little later.
constexpr int kWarning = 25;
constexpr float kAfterWarning = 3;

/// For two on one device, quick, and with the dice that the tutorial needs.
constexpr const char* kPractice = R"({"model": 3, "person": 2, "team": false})";

/// A lesson that he is offered, with its award. The back key does not refuse it.
class LessonOffer : public PopUpLudoAlert {
public:
    LessonOffer() : PopUpLudoAlert("GUIDE_REQUEST") {}
    void onBack() override { endToQelHandle(); }
};

/// Nothing can be touched while the opponent plays.
class Rest : public PopUpBase {
public:
    void onBack() override { endToQelHandle(); }
    bool isHint() const override { return true; }
};

} // namespace

// ---- The tutorial

void LudoGuide::stepManage(const std::vector<int>& steps)
{
    if (!std::count(steps.begin(), steps.end(), currentStep))
        return;
    report(currentStep);
    if (currentStep == kAwardPoint)
        HttpRpcCode::rpcTakeGuideAwards();
    showPoint();
}

const GuideStep* LudoGuide::stepAt(int point) const
{
    return LudoConfigHelp::getGuideById(point);
}

void LudoGuide::show(const GuideStep& row)
{
    switch (row.type) {
    case Question: return askToPractise();
    case Finger: return showControl(row);
    case Explanation: return showHint(row);
    case Pause: lay(std::make_unique<Rest>(), kPointZ);
    }
}

void LudoGuide::askToPractise()
{
    Ref<PopUpLudoAlert> question = AppBase::getRunningScene()->add(std::make_unique<LessonOffer>(), kQuestionZ);
    question->setClickHandle([this, question](int answer) {
        question->remove();
        if (answer)
            practise();
        else
            decline();
    });
}

void LudoGuide::askAgain()
{
    if (!isLearning())
        return;
    currentStep = currentStep > kAwardPoint ? kLastPoint + 1 : 0;
    app->userData->setGuide(currentStep);
}

void LudoGuide::decline()
{
    app->userData->setGuide(UserData::kRefusedGuide);
    currentStep = UserData::kRefusedGuide;
    report(UserData::kRefusedGuide);
}

void LudoGuide::practise()
{
    enterOffline(kPractice, true);
}

// ---- A finger that points at a control

void LudoGuide::showControl(const GuideStep& row)
{
    const bool isHint = currentStage >= FirstCardHint;
    GuideOverlay::Manner manner{isHint ? kDim : 0, true, isHint, currentStage >= kFirstShort ? kShort : 0};
    GuideOverlay& view = uncover(row, manner, kPointZ);
    view.onPress = [this, &view](bool inside) { return onPress(view, inside); };
    view.onRelease = [this, &view](bool inside) { onRelease(view, inside); };
}

/// The control gets its touches. Some points are over with a touch anywhere, which reaches nothing.
bool LudoGuide::onPress(GuideOverlay& overlay, bool isOnControl)
{
    switch (const int point = currentStep) {
    case 13:
    case 22:
        overlay.rest();
        wakeOpponent(point);
        return true;
    case 42:
        overlay.rest();
        stepManage({point});
        return true;
    case kWarning: return true;
    default: return !isOnControl;
    }
}

void LudoGuide::wakeOpponent(int point)
{
    if (!current() || current()->currentStep != point)
        return;
    const char* sign = point == 13 ? "guide_state_13" : "guide_state_21";
    GameEvent::dispatchEvent(GameEvent::LUDO_GUIDE_STATE_13, {{sign, true}});
    current()->stepManage({point});
}

void LudoGuide::onRelease(GuideOverlay& overlay, bool inside)
{
    if (!inside && currentStage >= kFirstShort && currentStage <= kLastTouchable)
        return removeGuideLayer();
    if (currentStep != kWarning)
        return;
    overlay.rest();
    delayCallBack(&overlay, kAfterWarning, [this] { stepManage({kWarning}); });
}

// ---- Hints

/// The first four belong together: they come again until the last one has been seen. Who plays on one device with
/// others knows the game.
bool LudoGuide::hasSeen(int stage)
{
    return dynamic_cast<TolvaneOfflineScene*>(AppBase::getRunningScene()) ||
           app->userData->isGuideNoForce(std::max(stage, int(PlayHint)));
}

void LudoGuide::stageManage(int stage)
{
    const GuideStep* row = stepAt(stage);
    if (hasSeen(stage) || stage == currentStage || !row)
        return;
    currentStage = stage;
    app->userData->insertGuideNoForce(stage);
    removeGuideLayer();
    show(*row);
    if (stage != AnteHint)
        report(app->userData->getGuide(), stage);
}

/// A touch anywhere leads on.
void LudoGuide::showHint(const GuideStep& row)
{
    GuideOverlay::Manner manner{kDim, false, true};
    GuideOverlay& view = uncover(row, manner, kExplainZ);
    view.onPress = [](bool) { return true; };
    view.onRelease = [this](bool) { goOn(); };
}

void LudoGuide::goOn()
{
    for (int next : {AnteHint, PlayHint})
        if (!hasSeen(next) && next != currentStage)
            return stageManage(next);
}

} // namespace ludo
