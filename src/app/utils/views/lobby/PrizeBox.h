#pragma once

#include "app/utils/common/LayoutParts.h"
#include "app/utils/views/common/PopUpBase.h"

#include <functional>
#include <string>

class Puppet;

/// Something that has been won, and what the player is told of it.
struct Prize {
    /// Puts it on the place, around the middle of the light.
    std::function<void(Node& place)> show;
    std::string name;
    std::string confirm;
    /// Without this text it can't be shared.
    std::string share;
    /// Coins fly out with it, and else streamers.
    bool isGold = false;

    /// One of the large pictures of the box's own sheet: "gold" or "gems".
    static std::function<void(Node& place)> picture(const std::string& name);
};

/// Over the whole screen, a prize rises out of its box. It stays until the player confirms it: the click handle gets 1.
class PrizeBox : public PopUpBase, protected LayoutParts {
public:
    /// Without `moves` the box is open from the beginning.
    explicit PrizeBox(Prize prize, bool moves = true) : prize_(std::move(prize)), moves_(moves) {}

    void onBack() override { onConfirm(); }

protected:
    /// Seconds until the lid flies off, and until the prize is out.
    static constexpr float kLidFlies = 0.34f, kOpened = 1.3f;

    void onEnter() override;
    virtual void onConfirm();
    virtual void onShare() {}

private:
    void openBox(Puppet& box) const;
    void addButtons();
    void standAlone(Node& button) const;

    const Prize prize_;
    const bool moves_;
};
