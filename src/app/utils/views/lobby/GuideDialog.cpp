#include "app/utils/views/lobby/GuideDialog.h"

#include "app/utils/common/Effects.h"
#include "app/utils/common/KW.h"
#include "app/utils/views/lobby/GuideText.h"
#include "app/utils/views/lobby/LobbyStyle.h"
#include "engine/base/Errors.h"

void GuideDialog::onEnter()
{
    constexpr float kAppears = 0.4f;
    sayNext();
    GlobalPopViewAction(box_);
    delayCallBack(this, kAppears, [this] { isReady_ = true; });
}

void GuideDialog::sayNext()
{
    KW::remove(box_);
    box_ = addGuideText(*this, LobbyStyle::text(texts_.at(said_++)));
    box_->setPosition(size().width / 2, size().height / 2);
    addTapSign(*box_);
}

/// Nobody closes in haste what he has not seen yet.
void GuideDialog::onTouchEndedHandle(bool, std::optional<Vec2>)
{
    if (said_ < texts_.size())
        return sayNext();
    if (!isReady_)
        return;
    remove();
    notify(onRead);
}
