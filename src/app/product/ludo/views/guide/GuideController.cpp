#include "app/product/ludo/views/guide/GuideController.h"

#include "app/MyApp.h"
#include "app/utils/models/UserData.h"

namespace ludo {

GuideController::~GuideController()
{
    if (current_ == this)
        current_ = nullptr;
}

void GuideController::offerStage(int stage)
{
    if (current_ && !app->userData->isGuide() && !app->userData->isGuideNoForce(stage))
        current_->stageManage(stage);
}

void GuideController::endStage(int stage)
{
    if (current_ && current_->currentStage == stage)
        removeGuideLayer();
}

void GuideController::removeGuideLayer()
{
    if (ViewBase* scene = AppBase::getRunningScene())
        scene->removeChild(kLayerTag);
}

} // namespace ludo
