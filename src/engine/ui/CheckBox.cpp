#include "engine/ui/CheckBox.h"

#include "engine/base/Errors.h"

CheckBox::CheckBox(const std::string& picture, const std::string& tick) : Button(picture), tick_(tick) {}

bool CheckBox::setTickPicture(const std::string& picture)
{
    changed();
    return tick_.setPicture(picture);
}

void CheckBox::setTicked(bool ticked)
{
    ticked_ = ticked;
    changed();
}

void CheckBox::click()
{
    setTicked(!ticked_);
    notify(onChange, ticked_);
    Button::click();
}

void CheckBox::draw(Renderer& renderer, const Affine& toScreen, float alpha)
{
    Button::draw(renderer, toScreen, alpha);
    if (!ticked_)
        return;
    tick_.setPosition(size().width / 2, size().height / 2);
    tick_.setColor(color());
    tick_.setGrey(grey());
    drawTreeOf(tick_, renderer, toScreen, alpha);
}
