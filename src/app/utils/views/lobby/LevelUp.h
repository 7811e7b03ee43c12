#pragma once

#include "app/utils/views/lobby/LobbyPopup.h"
#include "app/utils/views/match/ResultShare.h"

/// Tells that the player has reached a new level, and lets them share a picture of it.
class LevelUp : public LobbyPopup {
public:
    /// Opens the popup in the place of an earlier one. `before` is the level that the player had before, since several
    /// may be new; 0 if only one is.
    static LevelUp* open(Node& over, int before = 0);

    explicit LevelUp(int before) : before_(before) {}

    void onCross() override;

protected:
    void onEnter() override;

private:
    void showReward();

    const int before_;
    int pet_ = 0;
    const LevelUpStyle& style_ = LobbyStyle::current().levelUp;
    ResultShare share_{*this, HostText("105")};
};
