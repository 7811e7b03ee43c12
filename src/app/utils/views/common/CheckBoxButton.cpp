#include "app/utils/views/common/CheckBoxButton.h"

#include "app/utils/common/LabelTTF.h"
#include "engine/nodes/NineSlice.h"

namespace {

constexpr float kButtonTravel = 10;
constexpr float kCaptionMargin = 16;

} // namespace

CheckBoxButton::CheckBoxButton(const std::string& text, float fontSize, Size size, std::string frame,
                               std::string selFrame)
    : frame_(std::move(frame)), selFrame_(std::move(selFrame)), obj_(add<NineSlice>())
{
    if (!text.empty()) {
        label_ = add(std::make_unique<LabelTTF>(text, fontSize), 10);
        if (label_->size().width > size.width)
            size.width = label_->size().width + kCaptionMargin;
        label_->setPosition(size.width / 2, size.height / 2);
    }
    setSize(size);
    obj_->setAnchor({0, 0});
    show(frame_);

    TouchListener listener;
    listener.swallow = false;
    listener.began = [this](const Touch& touch) { return canClick_ = covers(touch.position) && visibleOnStage(); };
    listener.moved = [this](const Touch& touch) { canClick_ = canClick_ && touch.travelled() <= kButtonTravel; };
    listener.ended = [this](const Touch&) {
        if (canClick_)
            setSelected();
    };
    listenTouch(std::move(listener));
}

void CheckBoxButton::setSelected()
{
    if (isClicked_)
        return;
    isClicked_ = true;
    show(selFrame_);
    if (const auto listener = func_)
        listener();
}

void CheckBoxButton::setDefault()
{
    isClicked_ = false;
    show(frame_);
}

void CheckBoxButton::show(const std::string& frame)
{
    obj_->setPicture(frame);
    obj_->setSize(size());
}
