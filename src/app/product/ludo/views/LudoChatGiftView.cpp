#include "app/product/ludo/views/LudoChatGiftView.h"

#include "app/utils/views/common/GuideController.h"

namespace ludo {

namespace {

constexpr int kHint = 17;

} // namespace

void LudoChatGiftView::onBalootGuideStage()
{
    GuideController::offerStage(kHint);
}

void LudoChatGiftView::onExit()
{
    ChatGiftViewBase::onExit();
    GuideController::endStage(kHint);
}

} // namespace ludo
