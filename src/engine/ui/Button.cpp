#include "engine/ui/Button.h"

#include "engine/base/Errors.h"
#include "engine/layout/Placement.h"
#include "engine/nodes/Label.h"

Button::Button(const std::string& picture, const std::string& pressed, const std::string& disabled)
    : picture_(picture), pressedPicture_(pressed), disabledPicture_(disabled)
{
    setAnchor({0.5f, 0.5f});
    Node::setSize(picture_.size());

    TouchListener listener;
    listener.canPress = [this] { return canPress(); };
    listener.outlasts = [this] { return onPhase && !onClick; };
    listener.began = [this](const Touch& touch) {
        if (!covers(touch.position))
            return false;
        setPressed(true);
        notify(onPhase, TouchPhase::Press);
        return true;
    };
    listener.moved = [this](const Touch& touch) {
        setPressed(covers(touch.position));
        notify(onPhase, TouchPhase::Move);
    };
    listener.ended = [this](const Touch& touch) {
        setPressed(false);
        bool released = canPress() && covers(touch.position);
        notify(onPhase, released ? TouchPhase::Release : TouchPhase::Cancel);
        if (released && onStage())
            click();
    };
    listener.cancelled = [this](const Touch&) {
        setPressed(false);
        notify(onPhase, TouchPhase::Cancel);
    };
    listenTouch(listener);
}

void Button::click()
{
    notify(onClick);
}

bool Button::setPicture(const std::string& picture)
{
    if (!picture_.setPicture(picture))
        return false;
    if (!sized_)
        Node::setSize(picture_.frame()->size);
    changed();
    return true;
}

bool Button::setPressedPicture(const std::string& picture)
{
    changed();
    return pressedPicture_.setPicture(picture);
}

bool Button::setDisabledPicture(const std::string& picture)
{
    changed();
    return disabledPicture_.setPicture(picture);
}

void Button::setMiddle(Rect middle)
{
    for (NineSlice* picture : {&picture_, &pressedPicture_, &disabledPicture_})
        picture->setMiddle(middle);
    changed();
}

void Button::setSize(Size size)
{
    const Size before = this->size();
    sized_ = true;
    Node::setSize(size);
    if (title_)
        Placement::scale(*title_, before, size);
}

Label& Button::title()
{
    if (!title_) {
        title_ = add<Label>();
        title_->setPosition(size().width / 2, size().height / 2);
    }
    return *title_;
}

void Button::setEnabled(bool enabled)
{
    enabled_ = enabled;
    changed();
}

void Button::setPressed(bool pressed)
{
    pressed_ = pressed;
    changed();
}

NineSlice& Button::picture()
{
    if (!enabled_ && disabledPicture_.frame())
        return disabledPicture_;
    return pressed_ && pressedPicture_.frame() ? pressedPicture_ : picture_;
}

bool Button::lacksPicture() const
{
    return isAwaited(picture_.frame()) || isAwaited(pressedPicture_.frame()) || isAwaited(disabledPicture_.frame());
}

void Button::drawTree(Renderer& renderer, const Affine& parentToScreen, float parentAlpha)
{
    float zoom = pressed_ ? 1 + pressZoom_ : 1;
    Vec2 middle = transform().apply({size().width / 2, size().height / 2});
    Affine zoomed{zoom, 0, 0, zoom, middle.x * (1 - zoom), middle.y * (1 - zoom)};
    Node::drawTree(renderer, parentToScreen * zoomed, parentAlpha);
}

void Button::draw(Renderer& renderer, const Affine& toScreen, float alpha)
{
    NineSlice& shown = picture();
    shown.setSize(size());
    shown.setPosition(size().width / 2, size().height / 2);
    shown.setColor(color());
    shown.setGrey(grey());
    drawTreeOf(shown, renderer, toScreen, alpha);
}
