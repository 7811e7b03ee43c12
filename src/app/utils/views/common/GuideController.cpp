#include "app/utils/views/common/GuideController.h"

#include "app/MyApp.h"
#include "app/utils/models/UserData.h"

GuideController::~GuideController()
{
    if (current_ == this)
        current_ = nullptr;
}

void GuideController::offerStage(int stage)
{
    if (current_ && !app->userData->isGuide())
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
