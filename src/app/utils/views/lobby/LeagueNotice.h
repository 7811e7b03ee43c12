#pragma once

#include "app/utils/views/lobby/LobbyPopup.h"

/// Up, down or staying: what has become of the player in his league. He is told once.
class LeagueNotice : public LobbyPopup {
public:
    /// Nothing when there is nothing to tell.
    static LeagueNotice* open(Node& over, int z = kZ);

protected:
    void onEnter() override;

private:
    const LeagueStyle& style_ = LobbyStyle::current().league;
};
