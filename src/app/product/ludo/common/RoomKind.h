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

/// The gold for each rank that wins any, from the first on. In a team match, both winners get the first prize.
std::vector<long long> getPrizes(RoomKind type, bool team, int players, long long ante);

} // namespace ludo
