#include "app/utils/views/common/GuideController.h"

#include "app/Game.h"
#include "app/MyApp.h"
#include "app/utils/models/UserData.h"
#include "app/utils/network/Http.h"
#include "app/utils/network/HttpRpcCode.h"
#include "app/utils/views/common/PopUpBase.h"
#include "app/utils/views/lobby/GuideDialog.h"
#include "app/utils/views/lobby/GuideOverlay.h"
#include "packages/mvc/ViewBase.h"

#include <algorithm>

namespace {

constexpr int kGuideZ = 121;
constexpr float kGuideDim = 0.6f;

GuideOverlay& addOverlay(const GuideStep& row, GuideOverlay::Manner manner)
{
    return *AppBase::getRunningScene()->add(std::make_unique<GuideOverlay>(row, manner),
                                            row.target_tag > 0 ? row.target_tag : kGuideZ, GuideController::kLayerTag);
}

void click()
{
    const Game::Sounds& sounds = Game::current().sounds;
    sounds.play(sounds.click);
}

} // namespace

GuideController::GuideController() : playerId_(app->userData->playerId)
{
    current_ = this;
}

GuideController::~GuideController()
{
    if (current_ == this)
        current_ = nullptr;
}

void GuideController::take(std::unique_ptr<GuideController> guide)
{
    app->guide = std::move(guide);
}

bool GuideController::knowsPlayer() const
{
    return playerId_ == app->userData->playerId;
}

bool GuideController::isLearning()
{
    return current_ && app->userData->isGuide();
}

void GuideController::offerStage(int stage)
{
    if (current_ && (current_->hintsMeanwhile() || !app->userData->isGuide()))
        current_->stageManage(stage);
}

void GuideController::endStage(int stage)
{
    if (current_ && current_->currentStage == stage)
        removeGuideLayer();
}

void GuideController::postponeStage(int stage)
{
    const ViewBase* scene = AppBase::getRunningScene();
    if (!current_ || current_->currentStage != stage || !scene || !scene->child(kLayerTag))
        return;
    removeGuideLayer();
    current_->currentStage = kNoStage;
}

void GuideController::removeGuideLayer()
{
    if (ViewBase* scene = AppBase::getRunningScene())
        scene->removeChild(kLayerTag);
}

void GuideController::removeFinger()
{
    const ViewBase* scene = AppBase::getRunningScene();
    if (auto* overlay = scene ? dynamic_cast<GuideOverlay*>(scene->child(kLayerTag)) : nullptr)
        overlay->removeFinger();
}

void GuideController::report(int step, int stage)
{
    nlohmann::json progress{{"step", step}};
    if (stage)
        progress["stageId"] = stage;
    Http::tell(ACT_GUIDE_NEXT_CODE, progress);
}

// ---- What it may show

void GuideController::tell(const GuideStep& row)
{
    auto* dialog = AppBase::getRunningScene()->add(std::make_unique<GuideDialog>(row.text), kGuideZ, kLayerTag);
    dialog->onRead = [this] {
        click();
        stepManage({currentStep});
    };
}

void GuideController::explain(const GuideStep& row)
{
    GuideOverlay& overlay = addOverlay(row, {kGuideDim, false, true});
    if (!overlay.hasControl())
        return stepManage({currentStep});
    overlay.onRelease = [this](bool) {
        click();
        stepManage({currentStep});
    };
}

GuideOverlay& GuideController::pointAt(const GuideStep& row, float lasts)
{
    GuideOverlay& overlay = addOverlay(row, {kGuideDim, true, false, lasts});
    overlay.onPress = [&overlay](bool inside) {
        if (inside)
            overlay.removeFinger(); // he has found it
        return !inside;
    };
    return overlay;
}
