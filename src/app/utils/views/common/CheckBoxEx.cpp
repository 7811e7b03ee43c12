#include "app/utils/views/common/CheckBoxEx.h"

#include "engine/base/Errors.h"

#include <cmath>

namespace {

constexpr float kBoxTravel = 10;

} // namespace

CheckBoxEx::CheckBoxEx(const std::string& picture, std::string selected, std::function<void()> onChosen, Way way)
    : NineSlice(picture), picture_(picture), selected_(std::move(selected)), onChosen_(std::move(onChosen)), way_(way)
{
    setAnchor({0, 0});
    TouchListener listener;
    listener.swallow = false;
    listener.canPress = [this] { return isClickable && visibleOnStage(); };
    listener.began = [this](const Touch& touch) { return canClick_ = covers(touch.position); };
    listener.moved = [this](const Touch& touch) { move(touch); };
    listener.ended = [this](const Touch&) {
        if (canClick_)
            setSelected();
    };
    listenTouch(std::move(listener));
}

void CheckBoxEx::move(const Touch& touch)
{
    const Vec2 way = touch.position - touch.start;
    const float travelled = way_ == Way::Vertical     ? std::fabs(way.y)
                            : way_ == Way::Horizontal ? std::fabs(way.x)
                                                      : touch.travelled();
    canClick_ = canClick_ && travelled <= kBoxTravel;
}

void CheckBoxEx::setSelected()
{
    isSelected_ = true;
    if (!selected_.empty())
        setPicture(selected_);
    notify(onChosen_);
}

void CheckBoxEx::setDefault()
{
    isSelected_ = false;
    setPicture(picture_);
}
