#pragma once

#include "app/product/yahtzee/views/pve/RoadPlayer.h"
#include "app/utils/views/lobby/LobbyPopup.h"

namespace yahtzee {

class YahtzeeLayerAchievementRanking : public LobbyPopup {
public:
    explicit YahtzeeLayerAchievementRanking(std::vector<RoadPlayer> players) : players_(std::move(players)) {}

protected:
    void onEnter() override;

private:
    const std::vector<RoadPlayer> players_;
};

} // namespace yahtzee
