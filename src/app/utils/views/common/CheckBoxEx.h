#pragma once

#include "engine/nodes/NineSlice.h"

#include <functional>
#include <string>

/// A picture that can be chosen by a tap, and then shows a second picture. If it has only one, it serves as a button. A
/// drag is no tap, so a list can be scrolled by its items. A UICheckBoxButtonGroup keeps one of several boxes chosen.
class CheckBoxEx : public NineSlice {
public:
    /// The direction in which a finger has to move for a drag.
    enum class Way { Any, Vertical, Horizontal };

    /// Each tap calls `onChosen`, also on a chosen box.
    explicit CheckBoxEx(const std::string& picture, std::string selected = {}, std::function<void()> onChosen = nullptr,
                        Way way = Way::Any);

    void addEventListener(std::function<void()> onChosen) { onChosen_ = std::move(onChosen); }
    bool isSelected() const { return isSelected_; }
    /// Chooses the box and calls back, as a tap does.
    void setSelected();
    /// Shows the box as not chosen, without calling back.
    void setDefault();

private:
    void move(const Touch& touch);

    const std::string picture_;
    const std::string selected_;
    std::function<void()> onChosen_;
    const Way way_;
    bool isSelected_ = false;
    bool canClick_ = false;
};
