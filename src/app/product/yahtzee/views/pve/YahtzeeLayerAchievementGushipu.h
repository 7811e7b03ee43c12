#pragma once

#include "app/utils/views/lobby/LobbyPopup.h"

namespace yahtzee {

/// The popup that tells the story of one page of the season's road.
class YahtzeeLayerAchievementGushipu : public LobbyPopup {
public:
    /// `chapter`: the part of the story, from 1 on.
    explicit YahtzeeLayerAchievementGushipu(int chapter = 1) : chapter_(chapter) {}

protected:
    void onEnter() override;

private:
    const int chapter_;
};

} // namespace yahtzee
