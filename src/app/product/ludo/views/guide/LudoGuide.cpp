#include "app/product/ludo/views/guide/LudoGuide.h"

#include "app/MyApp.h"
#include "app/product/ludo/common/LudoEntries.h"
#include "app/product/ludo/common/RoomKind.h"
#include "app/product/ludo/config/LudoConfigHelp.h"
#include "app/product/ludo/model/Account.h"
#include "app/product/ludo/views/TolvaneOfflineScene.h"
#include "app/product/ludo/views/guide/GuideAnchorTags.h"
#include "app/product/ludo/views/guide/Hints.h"
#include "app/product/ludo/views/popup/PopUpLudoAlert.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/ExitFlow.h"
#include "app/utils/event/GameEvent.h"
#include "app/utils/models/UserData.h"
#include "app/utils/network/Claims.h"
#include "app/utils/views/common/PopUpBase.h"
#include "app/utils/views/guide/GuideOverlay.h"
#include "engine/scene/Stage.h"
#include "packages/mvc/ViewBase.h"

#include <algorithm>

namespace ludo {

namespace {

enum Type { Question = 1, Finger = 2, Explanation = 3, Pause = 4 };
enum { kPointZ = 200, kExplainZ = 131, kQuestionZ = 1001 };

constexpr int kAwardPoint = 50, kLastPoint = 51;

/// The first hint that disappears by itself, and the last one that a touch beside it closes.
constexpr int kFirstShort = HeadHint, kLastTouchable = RulesHint;
constexpr float kShort = 4;

/// The tutorial's point while it warns of the third six.
constexpr int kWarning = 25;

/// The practice match: against one opponent, in the quick mode.
constexpr const char* kPractice = R"({"model": 3, "person": 2, "team": false})";

/// The offer of the practice match. The back key does not refuse it.
class LessonOffer : public PopUpLudoAlert {
public:
    LessonOffer() : PopUpLudoAlert("GUIDE_REQUEST") {}
    void onBack() override { endToQelHandle(); }
};

/// Keeps all touches from the board while the player only has to watch.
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
        Claims::claimLessonPrize();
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

/// True for the control that the tutorial points at. If the player has to choose by which die a piece moves, also true
/// for the piece: a touch on it opens that choice again.
bool LudoGuide::pointsAt(int tag)
{
    const auto isValue = [](int control) {
        return control == GuideAnchorTags::FirstValue || control == GuideAnchorTags::SecondValue;
    };
    const GuideStep* row = nullptr;
    int point = current()->currentStep;
    do
        row = LudoConfigHelp::getGuideById(--point);
    while (row && row->tag != tag && isValue(row->tag));
    return tag && row && row->tag == tag;
}

// ---- A finger that points at a control

void LudoGuide::showControl(const GuideStep& row)
{
    const bool isHint = currentStage >= FirstCardHint;
    GuideOverlay& view = uncover(row, {true, isHint, currentStage >= kFirstShort ? kShort : 0}, kPointZ);
    view.onPress = [this, &view](bool inside) { return onPress(view, inside); };
    view.onRelease = [this](bool inside) {
        if (!inside && currentStage >= FirstCardHint && currentStage <= kLastTouchable)
            waveOff();
    };
    if (currentStage == FirstCardHint)
        view.onLost = [this] { waveOff(); }; // the hint is over once the player has turned to another card
    if (currentStep == kWarning)
        timeWarning(view);
}

/// Keeps the warning until the third six has fallen.
void LudoGuide::timeWarning(GuideOverlay& view)
{
    constexpr double kUntilSix = 3, kToRead = 3;
    const auto goOn = [this] { stepManage({kWarning}); };
    view.onPress = [](bool) { return true; };
    view.onRelease = [&view, goOn, six = Stage::get().time() + kUntilSix](bool) {
        view.rest();
        delayCallBack(&view, float(std::max(six - Stage::get().time(), 0.0)), goOn);
    };
    delayCallBack(&view, kUntilSix + kToRead, goOn);
}

/// Returns true to keep a touch from what lies below. Only touches on the control that the finger points at get
/// through, and none at all at those points of the tutorial that end with a touch anywhere.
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

// ---- Hints

/// True once the player has seen the last of the first four hints, has closed one of them since the login, or has
/// played.
bool LudoGuide::knowsHall()
{
    return app->userData->isGuideNoForce(PlayHint) || app->userData->of<Account>().hasPlayed();
}

/// Whether to skip a hint. Somebody who plays with others on one device knows the game.
bool LudoGuide::hasSeen(int stage)
{
    return dynamic_cast<TolvaneOfflineScene*>(AppBase::getRunningScene()) ||
           (stage <= PlayHint ? knowsHall() : app->userData->isGuideNoForce(stage));
}

/// Closes the hint. If it is one of the first four, none of them comes again before the next login.
void LudoGuide::waveOff()
{
    if (currentStage <= PlayHint)
        app->userData->insertGuideNoForce(PlayHint);
    removeGuideLayer();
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

/// Explains a control that the player can try at once. The next hint comes after the player's choice, or a touch
/// elsewhere.
void LudoGuide::showHint(const GuideStep& row)
{
    constexpr float kToChoose = 1;
    constexpr double kLongest = 6; // seconds after which the next hint comes even if the player goes on tapping
    GuideOverlay& view = uncover(row, {false, true}, kExplainZ);
    view.onPress = [this, &view, next = ActionRun(), first = 0.0](bool isOnControl) mutable {
        const double now = Stage::get().time();
        if (!next.running())
            first = now;
        if (isOnControl && now - first < kLongest) {
            next.stop();
            next = delayCallBack(&view, kToChoose, [this, &view] {
                if (view.visible()) // the overlay is hidden while the rules of a mode are open
                    goOn();
            });
        }
        return !isOnControl;
    };
    view.onRelease = [this](bool) { goOn(); };
}

void LudoGuide::goOn()
{
    for (int next : {AnteHint, PlayHint})
        if (!hasSeen(next) && next != currentStage)
            return stageManage(next);
    waveOff();
}

} // namespace ludo
