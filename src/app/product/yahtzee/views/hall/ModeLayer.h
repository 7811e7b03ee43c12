#pragma once

#include "app/product/yahtzee/model/RoomKind.h"
#include "app/utils/common/LayoutParts.h"
#include "app/utils/views/common/PopUpBase.h"

#include <functional>
#include <string>

class AnteStepper;

namespace yahtzee {

/// Base of the screens for the ways to play. They cover the hall, come in from the side, and leave the same way.
class ModeLayer : public PopUpBase, public LayoutParts {
public:
    void slideIn();
    /// Back to the hall.
    void onBack() override;

    /// The player has left it.
    std::function<void()> onClosed;

protected:
    bool isLeaving() const { return isLeaving_; }
    /// It has come in, and the player has had a look at it.
    std::function<void()> onSeen;

    /// Shows its layout, in which this button leads back to the hall.
    void open(const std::string& layout, const std::string& back);

    /// A text of the game's, smaller where it is wider than there is room for.
    void say(const std::string& name, const std::string& key, float width = 0) const;

    /// Makes a group of the layout fit, which is as wide as the design, and lets it reach from the top of the screen to
    /// its foot.
    void stretch(const std::string& group) const;

    /// Makes a group as wide as the screen, but not wider than this. What is narrower than its layout shrinks.
    void spread(const std::string& group, float widest) const;

    /// Lets the player choose among the stakes of a hall, in the panel that shows them.
    AnteStepper* addStakes(const std::string& panel, Hall hall, int step) const;

private:
    bool isLeaving_ = false;
};

} // namespace yahtzee
