#pragma once

#include "engine/nodes/Sprite.h"
#include "engine/ui/Button.h"

/// A button that one tap ticks and the next tap unticks.
class CheckBox : public Button {
public:
    explicit CheckBox(const std::string& picture = {}, const std::string& tick = {});

    bool setTickPicture(const std::string& picture);
    bool ticked() const { return ticked_; }
    /// Ticks or unticks the box without calling onChange.
    void setTicked(bool ticked);

    std::function<void(bool ticked)> onChange;

protected:
    void click() override;
    bool lacksPicture() const override { return Button::lacksPicture() || isAwaited(tick_.frame()); }
    void draw(Renderer& renderer, const Affine& toScreen, float alpha) override;

private:
    Sprite tick_;
    bool ticked_ = false;
};
