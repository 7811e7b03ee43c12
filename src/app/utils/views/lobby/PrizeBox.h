#pragma once

#include "app/utils/common/LayoutParts.h"
#include "app/utils/views/common/PopUpBase.h"

#include <functional>
#include <string>

class Puppet;

/// What the player gets, and the texts beside it.
struct Prize {
    /// Adds the prize to `place`, whose origin is the middle of the light.
    std::function<void(Node& place)> show;
    std::string name;
    std::string confirm;
    /// The caption of the button that shares the prize. Without one it cannot be shared.
    std::string share;
    /// Whether coins fly out with the prize, instead of streamers.
    bool isGold = false;

    /// Returns a function for `show` that adds a large picture of the prize: "gold" or "gems".
    static std::function<void(Node& place)> picture(const std::string& name);
};

/// A box over the whole screen, out of which a prize rises.
class PrizeBox : public PopUpBase, protected LayoutParts {
public:
    /// Without `moves` the box is open from the beginning.
    explicit PrizeBox(Prize prize, bool moves = true) : prize_(std::move(prize)), moves_(moves) {}

    void onBack() override { onConfirm(); }
    /// Writes the thanks for a purchase below the ribbon.
    void thank(const std::string& text) const;

protected:
    /// Seconds until the lid flies off, and until the prize is out.
    static constexpr float kLidFlies = 0.34f, kOpened = 1.3f;

    void onEnter() override;
    /// Closes the box, and calls the handler of setClickHandle() with 1.
    virtual void onConfirm();
    virtual void onShare() {}

private:
    void openBox(Puppet& box) const;
    void addButtons();
    void standAlone(Node& button) const;

    const Prize prize_;
    const bool moves_;
};
