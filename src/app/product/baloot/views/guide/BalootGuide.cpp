#include "app/product/baloot/views/guide/BalootGuide.h"

#include "app/MyApp.h"
#include "app/product/baloot/config/BalootConfigHelp.h"
#include "app/utils/models/UserData.h"
#include "app/utils/network/Http.h"
#include "app/utils/network/HttpRpcCode.h"
#include "app/utils/views/lobby/GuideDialog.h"
#include "app/utils/views/lobby/GuideOverlay.h"
#include "packages/mvc/ViewBase.h"

#include <algorithm>

namespace baloot {

namespace {

/// What a row of the table shows.
enum Type { Dialog = 1, Finger = 2, Explanation = 3 };

constexpr int kZ = 121;
constexpr int kNoHint = 1;
constexpr float kDim = 0.6f, kHintLasts = 3;

void report(int step, int stage = 0)
{
    nlohmann::json progress{{"step", step}};
    if (stage)
        progress["stageId"] = stage;
    Http::post(ACT_GUIDE_NEXT_CODE, progress, nullptr, nullptr, false);
}

GuideOverlay& addOverlay(const GuideStep& row, GuideOverlay::Manner manner)
{
    return *AppBase::getRunningScene()->add(std::make_unique<GuideOverlay>(row, manner),
                                            row.target_tag > 0 ? row.target_tag : kZ, GuideController::kLayerTag);
}

} // namespace

void BalootGuide::begin()
{
    const auto* guide = dynamic_cast<const BalootGuide*>(current());
    if (!guide || guide->playerId_ != app->userData->playerId)
        app->guide = std::make_unique<BalootGuide>(app->userData->playerId);
}

void BalootGuide::reach(Point point)
{
    if (current() && app->userData->isGuide())
        current()->stepManage({point});
}

void BalootGuide::start()
{
    if (!current() || !app->userData->isGuide())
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
    removeGuideLayer();
    currentStage = kNoHint;
    const GuideStep* row = BalootConfigHelp::getGuideById(currentStep);
    ++currentStep;
    app->userData->setNextGuide();
    if (row)
        show(*row);
}

void BalootGuide::stageManage(int stage)
{
    const GuideStep* row = BalootConfigHelp::getGuideById(stage);
    if (app->userData->isGuideNoForce(stage) || stage == currentStage || !row)
        return;
    currentStage = stage;
    app->userData->insertGuideNoForce(stage);
    removeGuideLayer();
    show(*row);
    report(app->userData->getGuide(), stage);
}

void BalootGuide::removeFinger()
{
    const ViewBase* scene = AppBase::getRunningScene();
    if (auto* overlay = scene ? dynamic_cast<GuideOverlay*>(scene->child(kLayerTag)) : nullptr)
        overlay->removeFinger();
}

// ---- What it shows

void BalootGuide::show(const GuideStep& row)
{
    switch (row.type) {
    case Dialog: return welcome(row);
    case Finger: return pointAt(row);
    case Explanation: return explain(row);
    }
}

void BalootGuide::welcome(const GuideStep& row)
{
    auto* dialog = AppBase::getRunningScene()->add(std::make_unique<GuideDialog>(row.text), kZ, kLayerTag);
    dialog->onRead = [this] { stepManage({currentStep}); };
}

/// A touch anywhere leads on.
void BalootGuide::explain(const GuideStep& row)
{
    GuideOverlay& overlay = addOverlay(row, {kDim, false, true});
    overlay.onRelease = [this](bool) { stepManage({currentStep}); };
}

/// Only the control can be touched. A hint goes with a touch beside it. Who touches the way to the rules reads them.
void BalootGuide::pointAt(const GuideStep& row)
{
    const bool isHint = currentStage != kNoHint;
    GuideOverlay& overlay = addOverlay(row, {kDim, true, false, isHint ? kHintLasts : 0});
    overlay.onPress = [this, tag = row.tag](bool inside) {
        if (inside && tag == RulesEntry)
            stepManage({InRules});
        return !inside;
    };
    overlay.onRelease = [isHint](bool inside) {
        if (isHint && !inside)
            removeGuideLayer();
    };
}

} // namespace baloot
