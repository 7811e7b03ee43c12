#pragma once

#include <vector>

namespace ludo {

enum RoomKind {
    TwoPlayers = 1,
    TeamUp = 2,
    FourPlayers = 3,
    PrivateRoom = 4, // for two to four, who wait until its owner starts the match
    PassAndPlay = 5,
};

/// What the first and, with more players, the second win. Each member of a team wins as much as the other.
std::vector<long long> getPrizes(RoomKind type, bool team, int players, long long ante);

} // namespace ludo
