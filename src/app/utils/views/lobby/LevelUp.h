#pragma once

#include "app/utils/views/lobby/LobbyPopup.h"
#include "app/utils/views/match/ResultShare.h"

/// The player has reached a new level. He can share a picture of it.
class LevelUp : public LobbyPopup {
public:
    /// In the place of an earlier one. He may have reached several levels since the one `before`.
    static LevelUp* open(Node& over, int before = 0);

    explicit LevelUp(int before) : before_(before) {}

    void onCross() override;

protected:
    void onEnter() override;
    void onExit() override;

private:
    void showReward();

    const int before_;
    int pet_ = 0; // that the new levels bring
    const LevelUpStyle& style_ = LobbyStyle::current().levelUp;
    ResultShare share_{*this, HostText("105")};
};
