#pragma once

#include "app/product/yahtzee/model/Referee.h"

namespace server {

/// A match of the dice game between two friends, who play one after the other, each alone: first the challenger, then
/// the friend, whenever they like. The friend sees how the challenger has done, and afterwards both can see it all
/// again.
struct Challenge {
    struct Side {
        long long playerId = 0;
        int petId = 0;
        int skinId = 0;
        std::vector<yahtzee::ScoredTurn> turns{};
    };
    Side challenger, challenged;
    long long ante = 0;
    // When the challenge was made, and when the friend had played; 0 for not yet
    long long made = 0;
    long long answered = 0;
    /// 0 for a draw, and until both have played.
    long long winnerId = 0;

    Side* find(long long playerId)
    {
        return playerId == challenger.playerId ? &challenger : playerId == challenged.playerId ? &challenged : nullptr;
    }
    void end(const yahtzee::Referee& referee, long long now)
    {
        for (Side* side : {&challenger, &challenged})
            side->turns = referee.find(side->playerId)->log;
        answered = now;
        winnerId = referee.getWinner();
    }
};

} // namespace server
