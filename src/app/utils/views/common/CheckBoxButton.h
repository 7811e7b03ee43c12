#pragma once

#include "engine/scene/Node.h"

#include <functional>
#include <string>

class Label;
class NineSlice;

/// A tab: a caption on a picture that stretches, and another picture once it is chosen. See UICheckBoxButtonGroup.
class CheckBoxButton : public Node {
public:
    /// Grows with a caption that is wider.
    CheckBoxButton(const std::string& text, float fontSize, Size size, std::string frame, std::string selFrame);

    /// Hears that the tab has been chosen, by a tap or by code.
    void addEventListener(std::function<void()> listener) { func_ = std::move(listener); }
    bool isSelected() const { return isClicked_; }
    void setSelected();
    /// Nobody hears of it.
    void setDefault();

    /// Nothing when the tab has no caption.
    Label* caption() const { return label_; }

private:
    void show(const std::string& frame);

    std::string frame_;
    std::string selFrame_;
    std::function<void()> func_;
    NineSlice* obj_;
    Label* label_ = nullptr;
    bool isClicked_ = false;
    bool canClick_ = false; // the finger has not gone far
};
