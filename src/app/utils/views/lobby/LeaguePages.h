#pragma once

#include "app/utils/views/lobby/LobbyPopup.h"

/// Five pages about the leagues.
class LeaguePages : public LobbyPopup {
public:
    static LeaguePages* open(Node& over, int z = kZ) { return over.add(std::make_unique<LeaguePages>(), z); }

protected:
    void onEnter() override { show(Welcome); }

private:
    enum Page { Welcome, Moves, Prizes, Points, Rules };

    void show(int page);
    void fillWelcome() const;
    void fillMoves() const;
    void fillPrizes() const;
    void fillPoints() const;
    void fillRules() const;
    void fillTable(const std::vector<GroupRank>& groups) const;

    const LeagueStyle& style_ = LobbyStyle::current().league;
};
