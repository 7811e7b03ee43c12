#pragma once

#include "app/product/yahtzee/model/Referee.h"

namespace server {

/// Two friends play the dice game against each other, each alone and when he likes: first who has challenged the other.
/// The second one sees how the first has done, and afterwards both can see it all again.
struct Challenge {
    struct Side {
        long long playerId = 0;
        int petId = 0;
        int skinId = 0;
        std::vector<yahtzee::ScoredTurn> turns{};
    };
    Side challenger, challenged;
    long long ante = 0;
    // When; 0 for not yet
    long long made = 0;
    long long answered = 0;
    /// 0 for a draw.
    long long winnerId = 0;

    Side* find(long long playerId)
    {
        return playerId == challenger.playerId ? &challenger : playerId == challenged.playerId ? &challenged : nullptr;
    }
    /// Both have played, or one of them has given up.
    void end(const yahtzee::Referee& referee, long long now)
    {
        for (Side* side : {&challenger, &challenged})
            side->turns = referee.find(side->playerId)->log;
        answered = now;
        winnerId = referee.getWinner();
    }
};

} // namespace server
