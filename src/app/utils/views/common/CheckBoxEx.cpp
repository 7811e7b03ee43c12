#include "app/utils/views/common/CheckBoxEx.h"

#include "app/Globals.h"
#include "app/utils/common/Effects.h"
#include "engine/layout/Puppet.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/NineSlice.h"
#include "engine/nodes/Sprite.h"

#include <cmath>

namespace {

constexpr int kBorderTag = 1000;
constexpr int kAnimationTag = 1111;
constexpr float kBoxTravel = 10;
constexpr Color kDisabledText{176, 176, 176};

} // namespace

CheckBoxEx::CheckBoxEx(const Picture& image, const Picture& selected, Callback func, Way way, bool setDark,
                       bool isScale)
    : image_(image),
      selected_(selected),
      func_(std::move(func)),
      way_(way),
      setDark_(setDark),
      isScale_(isScale),
      obj_(add<NineSlice>())
{
    obj_->setAnchor({0, 0});
    showPicture(image_);
    setSize(obj_->size());

    TouchListener listener;
    listener.swallow = false;
    listener.began = [this](const Touch& touch) { return begin(touch); };
    listener.moved = [this](const Touch& touch) { move(touch); };
    listener.ended = [this](const Touch&) { release(canClick_); };
    listener.cancelled = [this](const Touch&) { release(false); };
    listenTouch(std::move(listener));
}

CheckBoxEx& CheckBoxEx::setCheckBoxType()
{
    isCheckBoxType_ = true;
    return *this;
}

CheckBoxEx& CheckBoxEx::closeRepeatResponse()
{
    repeatResponse_ = false;
    return *this;
}

// ---- Touches

bool CheckBoxEx::begin(const Touch& touch)
{
    const Node* area = parent() ? parent()->parent() : nullptr;
    if (!isEnable_ || !isTouchEnabled_ || !visibleOnStage())
        return false;
    if (clickRect_.width > 0 && area && !clickRect_.contains(area->toLocal(touch.position)))
        return false;
    if (!covers(touch.position) && !(label_ && label_->covers(touch.position)))
        return false;
    canClick_ = true;
    unpressedScale_ = {scaleX(), scaleY()};
    if (isScale_)
        setScale(scaleX() * DEFAULT_SCALE, scaleY() * DEFAULT_SCALE);
    return true;
}

void CheckBoxEx::move(const Touch& touch)
{
    const Vec2 way = touch.position - touch.start;
    const float travelled = way_ == Way::Vertical     ? std::fabs(way.y)
                            : way_ == Way::Horizontal ? std::fabs(way.x)
                                                      : touch.travelled();
    if (travelled > kBoxTravel)
        canClick_ = false;
}

void CheckBoxEx::release(bool tapped)
{
    if (isScale_)
        setScale(unpressedScale_.x, unpressedScale_.y);
    if (!tapped)
        return;
    if (isCheckBoxType_ && isClicked_)
        setDefault();
    else
        setSelected();
}

// ---- The choice

void CheckBoxEx::setSelected(bool notify)
{
    if (!isEnable_)
        return;
    const bool again = isClicked_;
    isClicked_ = true;
    if (!again)
        showSelected();
    if (notify && (!again || repeatResponse_))
        tell(true);
}

void CheckBoxEx::setDefault(bool notify)
{
    if (!isEnable_)
        return;
    isClicked_ = false;
    obj_->removeChild(kBorderTag);
    obj_->removeChild(kAnimationTag);
    if (!selected_.image.empty() && !selected_.border)
        showPicture(image_);
    changeLabelColor();
    if (notify && isCheckBoxType_)
        tell(false);
}

void CheckBoxEx::changeSelected(bool selected, bool notify)
{
    if (selected == isClicked_)
        return;
    if (selected)
        setSelected(notify);
    else
        setDefault(notify);
}

void CheckBoxEx::tell(bool selected)
{
    if (const Callback callback = func_) // it may remove the box
        callback(selected, *this);
}

// ---- Looks

void CheckBoxEx::showSelected()
{
    const Vec2 middle{obj_->size().width / 2, obj_->size().height / 2};
    if (!selected_.animateName.empty()) {
        const std::string& name = selected_.animateName;
        Puppet* animation =
            obj_->add(std::make_unique<Puppet>("animate/" + name + "/" + name + ".ExportJson"), 0, kAnimationTag);
        animation->setPosition(middle + Vec2{0, 2});
        animation->play("1");
    } else if (selected_.border) {
        NineSlice* border = obj_->add(std::make_unique<NineSlice>(selected_.image, selected_.rect), 0, kBorderTag);
        if (selected_.size.width > 0)
            border->setSize(selected_.size);
        border->setPosition(middle);
    } else if (!selected_.image.empty()) {
        showPicture(selected_);
    }
    changeLabelColor();
}

void CheckBoxEx::showPicture(const Picture& picture)
{
    obj_->setPicture(picture.image, picture.rect);
    if (picture.size.width > 0)
        obj_->setSize(picture.size);
    if (setDark_)
        darkNode(obj_);
}

CheckBoxEx& CheckBoxEx::setEnabled(bool enabled)
{
    isEnable_ = enabled;
    if (disabled_)
        disabled_->setVisible(!enabled);
    changeLabelColor();
    return *this;
}

void CheckBoxEx::setEnabledImage(const std::string& image)
{
    disabled_ = add(std::make_unique<Sprite>(image), 2);
    disabled_->setAnchor({0, 0});
    disabled_->setScale(obj_->scale());
    disabled_->setVisible(!isEnable_);
}

void CheckBoxEx::changeEnabled(const Picture& image)
{
    image_ = image;
    showPicture(image_);
}

CheckBoxEx& CheckBoxEx::setIsScale(bool isScale)
{
    isScale_ = isScale;
    return *this;
}

void CheckBoxEx::setColor(Color color)
{
    obj_->setColor(color);
}

void CheckBoxEx::TintTo(float seconds, Color color)
{
    obj_->run(tintTo(seconds, color));
}

CheckBoxEx& CheckBoxEx::scale(float scale)
{
    obj_->setScale(scale);
    return *this;
}

void CheckBoxEx::setLabel(Label& label)
{
    label_ = &label;
    changeLabelColor();
}

void CheckBoxEx::changeLabelColor()
{
    if (label_)
        label_->setColor(!isEnable_ ? kDisabledText : isClicked_ ? ttf_select_color : ttf_def_color);
}
