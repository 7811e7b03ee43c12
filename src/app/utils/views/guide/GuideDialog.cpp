#include "app/utils/views/guide/GuideDialog.h"

#include "app/utils/common/Effects.h"
#include "app/utils/common/KW.h"
#include "app/utils/event/GameEvent.h"
#include "app/utils/views/guide/GuideText.h"
#include "app/utils/views/lobby/LobbyStyle.h"
#include "engine/base/Errors.h"

void GuideDialog::onEnter()
{
    constexpr float kAppears = 0.4f;
    sayNext();
    GlobalPopViewAction(box_);
    delayCallBack(this, kAppears, [this] { isReady_ = true; });
    GameEvent::addEventListener(GameEvent::EVENT_CHANGE_LANGUAGE, *this, [this](const Event&) { say(); });
    whenScreenChanges([this] { say(); });
    const auto sleep = [this] { setVisible(!Cover::isAnyOpen()); };
    sleep();
    every(0, sleep);
}

void GuideDialog::sayNext()
{
    ++said_;
    say();
}

void GuideDialog::say()
{
    KW::remove(box_);
    box_ = addGuideText(*this, LobbyStyle::text(texts_.at(said_ - 1)));
    box_->setPosition(size().width / 2, size().height / 2);
    addTapSign(*box_);
}

void GuideDialog::onTouchEndedHandle(bool, std::optional<Vec2>)
{
    if (said_ < texts_.size())
        return sayNext();
    if (!isReady_)
        return;
    remove();
    notify(onRead);
}
