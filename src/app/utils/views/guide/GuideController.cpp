#include "app/utils/views/guide/GuideController.h"

#include "app/Game.h"
#include "app/MyApp.h"
#include "app/Platform.h"
#include "app/utils/common/KW.h"
#include "app/utils/models/UserData.h"
#include "app/utils/network/Http.h"
#include "app/utils/network/HttpRpcCode.h"
#include "app/utils/views/guide/GuideDialog.h"
#include "app/utils/views/guide/GuideText.h"
#include "packages/mvc/ViewBase.h"

namespace {

constexpr int kGuideZ = 121;

void click()
{
    const Game::Sounds& sounds = Game::current().sounds;
    sounds.play(sounds.lesson.value_or(sounds.click));
}

} // namespace

GuideController::GuideController() : playerId_(app->userData->playerId)
{
    current_ = this;
}

GuideController::~GuideController()
{
    KW::remove(shown_); // the view must not outlive this guide, to which it calls back
    if (current_ == this)
        current_ = nullptr;
}

void GuideController::take(std::unique_ptr<GuideController> guide)
{
    app->guide = std::move(guide);
    if (isLearning())
        readGuideAhead();
}

bool GuideController::knowsPlayer() const
{
    return playerId_ == app->userData->playerId;
}

bool GuideController::isLearning()
{
    return current() && app->userData->isGuide();
}

void GuideController::offerStage(int stage)
{
    if (current() && (current_->hintsMeanwhile() || !app->userData->isGuide()))
        current_->stageManage(stage);
}

void GuideController::endStage(int stage)
{
    if (current() && current_->currentStage == stage)
        removeGuideLayer();
}

void GuideController::postponeStage(int stage)
{
    if (!shown() || current_->currentStage != stage)
        return;
    removeGuideLayer();
    current_->currentStage = kNoStage;
}

void GuideController::removeGuideLayer()
{
    KW::remove(shown());
}

void GuideController::clearSight()
{
    if (auto* overlay = dynamic_cast<GuideOverlay*>(shown()))
        overlay->clearSight();
}

/// Tells the server nothing while the client is logged in to another game than the one that runs. That can happen when
/// a player who was called to one game first has to finish a match of another.
void GuideController::report(int step, int stage)
{
    if (app->userData->gameId != Platform::gameId)
        return;
    nlohmann::json progress{{"step", step}};
    if (stage)
        progress["stageId"] = stage;
    Http::tell(ACT_GUIDE_NEXT_CODE, progress);
}

void GuideController::showPoint()
{
    removeGuideLayer();
    const GuideStep* row = stepAt(currentStep);
    ++currentStep;
    app->userData->setNextGuide();
    if (row)
        show(*row);
}

/// Goes back to the nearest earlier point of the tutorial whose control the player can see, since the control of this
/// point is missing. If it is the control of a hint, only ends the hint.
void GuideController::leadBackFrom(int point)
{
    removeGuideLayer();
    if (point != currentStep - 1) {
        currentStage = kNoStage;
        return;
    }
    const GuideStep* step = nullptr;
    do
        step = stepAt(--point);
    while (step && !GuideOverlay::findControl(*AppBase::getRunningScene(), *step));
    if (!step)
        return;
    app->userData->setGuide(app->userData->getGuide() - (currentStep - point));
    currentStep = point;
    stepManage({point});
}

void GuideController::lay(std::unique_ptr<Node> view, int z)
{
    KW::remove(shown_);
    shown_ = AppBase::getRunningScene()->add(std::move(view), z);
}

GuideOverlay& GuideController::uncover(const GuideStep& row, GuideOverlay::Manner manner, int z)
{
    auto view = std::make_unique<GuideOverlay>(row, manner);
    GuideOverlay& overlay = *view;
    overlay.onLost = [this, point = row.step] { leadBackFrom(point); };
    lay(std::move(view), row.target_tag > 0 ? row.target_tag : z);
    return overlay;
}

void GuideController::tell(const GuideStep& row)
{
    auto dialog = std::make_unique<GuideDialog>(row.text);
    dialog->onRead = [this] {
        click();
        stepManage({currentStep});
    };
    lay(std::move(dialog), kGuideZ);
}

void GuideController::explain(const GuideStep& row)
{
    GuideOverlay& overlay = uncover(row, {false, true}, kGuideZ);
    if (!overlay.hasControl())
        return stepManage({currentStep});
    overlay.onRelease = [this](bool) {
        click();
        stepManage({currentStep});
    };
}

GuideOverlay& GuideController::pointAt(const GuideStep& row, float lasts)
{
    GuideOverlay& overlay = uncover(row, {true, false, lasts}, kGuideZ);
    overlay.onPress = [&overlay](bool isOnControl) {
        if (isOnControl)
            overlay.removeFinger();
        return !isOnControl;
    };
    return overlay;
}
