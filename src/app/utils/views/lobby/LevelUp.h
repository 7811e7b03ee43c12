#pragma once

#include "app/utils/views/lobby/LobbyPopup.h"
#include "app/utils/views/match/ResultShare.h"

/// The player has reached a new level. He can share a picture of it.
class LevelUp : public LobbyPopup {
public:
    /// In the place of an earlier one. `closed` hears that he has seen it.
    static LevelUp* open(Node& over, std::function<void()> closed = nullptr);

protected:
    void onEnter() override;
    void onExit() override;
    void onCross() override;

private:
    void showReward() const;

    const LevelUpStyle& style_ = LobbyStyle::current().levelUp;
    ResultShare share_{*this, HostText("105")};
};
