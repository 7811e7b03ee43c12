#include "app/utils/views/common/PopUpBase.h"

#include "app/utils/common/Effects.h"
#include "app/utils/views/common/Dusk.h"
#include "app/utils/views/common/LastPicture.h"
#include "engine/scene/Stage.h"
#include "engine/scene/TouchDispatcher.h"

#include <algorithm>

namespace {

constexpr float kLongestWait = 10;

/// Leaves a picture of a popup that has just gone, which shrinks and fades.
void leavePicture(const Node& popup)
{
    constexpr float kSeconds = 0.12f, kShrunk = 0.8f;
    std::unique_ptr<Sprite> picture = lastPictureOf(popup);
    if (!picture)
        return;
    // Lies below what has opened in the popup's place.
    auto* dusk = popup.parent()->add(std::make_unique<ColorLayer>(popup.color(), popup.opacity(), popup.size()),
                                     std::max(popup.z() - 1, 0));
    dusk->setVisible(false); // until the next step, or a scene that now goes would show it until the next one is ready
    dusk->run(sequence(show(), fadeOut(kSeconds), removeSelf()));
    dusk->add(std::move(picture))->run(together(scaleTo(kSeconds, kShrunk), fadeOut(kSeconds)));
}

} // namespace

PopUpBase::PopUpBase(float dim) : ColorLayer(Color{0, 0, 0, 0})
{
    if (dim > 0) {
        fadeDusk(*this, duskOfGame(), dim);
        whenLeft([this] { leavePicture(*this); });
    }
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
