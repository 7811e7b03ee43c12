#pragma once

#include "app/product/ludo/model/RoomMessages.h"
#include "app/utils/models/BasePlayer.h"

namespace ludo {

class PlayerInfo : public BasePlayer, public Side {
public:
    /// The letter of the player's team.
    const char* getLetter() const { return seatId % 2 == 1 ? "A" : "B"; }

    bool isFinish = false;
    int ranking = 0;

    /// Undos that the player has paid for in this match.
    int undos = 0;
    bool wantsUndo = true;

    /// Whether the server plays for this player.
    bool isAutoPlay = false;
    /// Whether the player has left the match.
    bool isOffLine = false;
    long long offlineTime = 0;

    /// Seconds that were left of the player's turn when the server last sent the room; 0 for a full turn.
    double progress_time = 0;

    void update(const PlayerRow& row);
};

} // namespace ludo
