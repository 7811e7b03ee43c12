#pragma once

#include "app/utils/views/lobby/LobbyPopup.h"

/// Tells the player once whether they have moved up or down, or stay in their league.
class LeagueNotice : public LobbyPopup {
public:
    /// Opens the notice. Returns null when there is nothing to tell.
    static LeagueNotice* open(Node& over, int z = kZ);

protected:
    void onEnter() override;

private:
    const LeagueStyle& style_ = LobbyStyle::current().league;
};
