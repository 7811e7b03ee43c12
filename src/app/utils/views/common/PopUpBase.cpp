#include "app/utils/views/common/PopUpBase.h"

#include "app/utils/common/Effects.h"
#include "app/utils/views/common/Dusk.h"
#include "engine/scene/Stage.h"
#include "engine/scene/TouchDispatcher.h"

namespace {

constexpr float kLongestWait = 10;

} // namespace

PopUpBase::PopUpBase(float dim) : ColorLayer(dim > 0 ? duskOfGame() : Color{0, 0, 0, 0}, dim > 0 ? 255 * dim : 255)
{
    TouchListener listener;
    listener.began = [this](const Touch& touch) {
        if (!isClickable || !visibleOnStage())
            return false;
        const bool inside = !node_bg || node_bg->covers(touch.position);
        if (letsThrough_ && !inside) {
            const bool isOver = butFor_ && butFor_->covers(touch.position);
            onClose();
            return isOver;
        }
        onTouchBeganHandle(inside);
        return true;
    };
    listener.ended = [this](const Touch& touch) {
        if (node_bg)
            onTouchEndedHandle(node_bg->covers(touch.position), node_bg->toLocal(touch.position));
        else
            onTouchEndedHandle(true, std::nullopt);
    };
    listener.keeps = [this](Vec2 position) {
        return isClickable && visibleOnStage() && !(letsThrough_ && node_bg && !node_bg->covers(position));
    };
    listenTouch(std::move(listener));
    TouchDispatcher::viewChanged();
    whenLeft(&TouchDispatcher::viewChanged);
    run(call([this] {
        if (letsThrough_)
            return;
        Stage::get().endTextBelow(*this);
        Stage::get().endTouchesBelow(*this);
    }));
}

void PopUpBase::onBack()
{
    if (node_bg)
        onClose();
}

void PopUpBase::onTouchEndedHandle(bool inside, std::optional<Vec2>)
{
    if (!beganInside_ && !inside)
        onClose();
}

PopUpBase& PopUpBase::setClickHandle(std::function<void(int)> callback)
{
    clickCallBack_ = std::move(callback);
    return *this;
}

void PopUpBase::onClickHandle(int answer)
{
    if (const auto callback = clickCallBack_) // a copy, since the call may remove the popup
        callback(answer);
}

void PopUpBase::setIsCanClick(bool canClick)
{
    isCanClick_ = canClick;
    delayAction_.stop();
    if (!canClick)
        delayAction_ = delayCallBack(this, kLongestWait, [this] { isCanClick_ = true; });
}
