#pragma once

#include "engine/nodes/NineSlice.h"

#include <functional>
#include <string>

/// A picture to choose by a tap, and another one while it is chosen; without that one it serves as a button. A drag is
/// no tap, so a list can be scrolled by its items. Of several boxes one is chosen in a UICheckBoxButtonGroup.
class CheckBoxEx : public NineSlice {
public:
    /// Along which a drag is told from a tap.
    enum class Way { Any, Vertical, Horizontal };

    /// Each tap calls back, also on a chosen box.
    explicit CheckBoxEx(const std::string& picture, std::string selected = {}, std::function<void()> onChosen = nullptr,
                        Way way = Way::Any);

    void addEventListener(std::function<void()> onChosen) { onChosen_ = std::move(onChosen); }
    bool isSelected() const { return isSelected_; }
    /// As a tap does.
    void setSelected();
    /// Nobody hears of it.
    void setDefault();

private:
    void move(const Touch& touch);

    const std::string picture_;
    const std::string selected_;
    std::function<void()> onChosen_;
    const Way way_;
    bool isSelected_ = false;
    bool canClick_ = false; // the finger has not gone far
};
