#pragma once

#include "app/product/yahtzee/config/YahtzeeConfigHelp.h"
#include "engine/nodes/ColorLayer.h"

#include <functional>
#include <optional>

class Button;

/// Shows one reward over the whole screen: an item, or "exp", "gold" or "diamonds". The player confirms it, and may
/// share a picture of it. Several rewards follow each other through their callbacks.
class YahtzeeAwardAlert : public ColorLayer {
public:
    using Callback = std::function<void()>;

    /// With `isCloseParent` the view that holds this one goes with it, and `callback` is not called. `hadEffect` lets
    /// the light turn, and adds confetti and a crown.
    explicit YahtzeeAwardAlert(const ItemId& awardId, std::optional<int> awardNum = {}, bool isCloseParent = false,
                               bool hadEffect = false, Callback callback = nullptr);

protected:
    void onEnter() override;
    void onExit() override;

private:
    std::string text() const;
    void showAward(Node& layout);
    void addButtons(const Node& layout);
    void addEffects(const Node& layout);
    void closeAwardLayer();

    void takePicture(std::function<void()> then = nullptr);
    void onShareHandle();
    void onShareInviteHandlle();

    ItemId awardId_;
    std::optional<int> awardNum_;
    bool isCloseParent_;
    bool hadEffect_;
    Callback callback_;
    Ref<Button> share_;
    /// The picture to share; "" until there is one.
    std::string fileName_;
};
