#pragma once

#include "app/product/yahtzee/model/RoomKind.h"
#include "app/utils/common/LayoutParts.h"
#include "app/utils/views/common/PopUpBase.h"

#include <functional>
#include <string>

class AnteStepper;

namespace yahtzee {

/// Base of the screens for the ways to play. They cover the hall, slide in from the side, and slide out again.
class ModeLayer : public PopUpBase, public LayoutParts {
public:
    void slideIn();
    /// Leads back to the hall.
    void onBack() override;

    /// Called when the player has left the screen.
    std::function<void()> onClosed;

protected:
    bool isLeaving() const { return isLeaving_; }
    /// Called a moment after the screen has slid in; never if it opens without slideIn().
    std::function<void()> onSeen;

    /// Shows a layout, in which the button `back` leads to the hall.
    void open(const std::string& layout, const std::string& back);

    /// Sets a text of the game, smaller if it is wider than `width`.
    void say(const std::string& name, const std::string& key, float width = 0) const;

    /// Scales a group of the layout that is as wide as the design, and makes it as high as the screen.
    void stretch(const std::string& group) const;

    /// Makes a group as wide as the screen, up to `widest`. Where the screen is narrower than its layout, it shrinks.
    void spread(const std::string& group, float widest) const;

    /// Lets the player choose among the stakes of a hall, in the panel that shows them.
    AnteStepper* addStakes(const std::string& panel, Hall hall, int step) const;

private:
    bool isLeaving_ = false;
};

} // namespace yahtzee
