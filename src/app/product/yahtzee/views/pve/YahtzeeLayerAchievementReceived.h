#pragma once

#include "app/product/yahtzee/model/Season.h"
#include "app/utils/views/lobby/LobbyPopup.h"

namespace yahtzee {

/// A prize on the season's road, and how far the player still is from it.
class YahtzeeLayerAchievementReceived : public LobbyPopup {
public:
    YahtzeeLayerAchievementReceived(Season::Step step, std::function<void()> onTaken)
        : step_(std::move(step)), onTaken_(std::move(onTaken))
    {
    }

protected:
    void onEnter() override;

private:
    void showPrize() const;
    void offer();
    void showTaken();

    const Season::Step step_;
    const std::function<void()> onTaken_;
};

} // namespace yahtzee
