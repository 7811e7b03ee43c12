#pragma once

#include "app/product/yahtzee/config/YahtzeeConfigHelp.h"
#include "app/utils/views/lobby/PrizeBox.h"

#include <functional>
#include <optional>

/// Shows one reward over the whole screen: an item, or "exp", "gold" or "diamonds". To show several rewards, let each
/// `callback` show the next one.
class YahtzeeAwardAlert : public PrizeBox {
public:
    using Callback = std::function<void()>;

    /// With `isCloseParent` the view that holds this one closes with it, and `callback` is not called. `hadEffect`: the
    /// player sees how the reward rises out of its box.
    explicit YahtzeeAwardAlert(const ItemId& awardId, std::optional<int> awardNum = {}, bool isCloseParent = false,
                               bool hadEffect = false, Callback callback = nullptr);

protected:
    void onEnter() override;
    void onExit() override;
    void onConfirm() override;
    void onShare() override;

private:
    void takePicture(std::function<void()> then = nullptr);
    void sharePicture() const;

    const ItemId awardId_;
    const bool isCloseParent_;
    const bool hadEffect_;
    const Callback callback_;
    /// The picture to share; "" until there is one.
    std::string fileName_;
};
