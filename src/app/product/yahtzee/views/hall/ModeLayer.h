#pragma once

#include "app/product/yahtzee/model/RoomKind.h"
#include "app/utils/common/LayoutParts.h"
#include "app/utils/views/common/PopUpBase.h"

#include <functional>
#include <string>

class AnteStepper;

namespace yahtzee {

/// Base of the screens that cover the hall, such as the campaign or the shop.
class ModeLayer : public PopUpBase, public LayoutParts {
public:
    void slideIn();
    void onBack() override;

    std::function<void()> onClosed;

protected:
    bool isLeaving() const { return isLeaving_; }
    /// Called a moment after the screen has slid in; never if it opens without slideIn().
    std::function<void()> onSeen;

    /// Shows a layout. Its button `back` closes the screen.
    void open(const std::string& layout, const std::string& back);

    /// Shows the text `key` in the node `name`, smaller if it is wider than `width`.
    void say(const std::string& name, const std::string& key, float width = 0) const;

    /// Makes a group of the layout as high as the screen. If the screen is narrower than the design, all in the group
    /// gets smaller.
    void stretch(const std::string& group) const;

    /// Makes a group of the layout as wide as the screen, but at most `widest`. If the screen is too narrow for the
    /// group, all in it gets smaller.
    void spread(const std::string& group, float widest) const;

    /// Lets the player choose a stake in a panel of the layout. `step`: which stake is chosen at first, counted from 1.
    AnteStepper* addStakes(const std::string& panel, Hall hall, int step) const;

private:
    bool isLeaving_ = false;
};

} // namespace yahtzee
