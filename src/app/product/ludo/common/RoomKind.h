#pragma once

#include <vector>

namespace ludo {

enum RoomKind {
    TwoPlayers = 1,
    TeamUp = 2,
    FourPlayers = 3,
    PrivateRoom = 4, // for two to four players, who wait until the owner starts the match
    PassAndPlay = 5,
};

/// The gold for the winner and, with more than two players, for the second. In a team match, each winner gets the full
/// prize.
std::vector<long long> getPrizes(RoomKind type, bool team, int players, long long ante);

} // namespace ludo
