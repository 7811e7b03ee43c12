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

/// The prizes in gold, from the first rank on. In a team match, both winners get the first prize.
std::vector<long long> getPrizes(RoomKind type, bool team, int players, long long ante);

} // namespace ludo
