#pragma once

#include "app/product/ludo/model/RoomMessages.h"
#include "app/utils/models/BasePlayer.h"

namespace ludo {

/// A player in the room, with his side of the board.
class PlayerInfo : public BasePlayer, public Side {
public:
    /// Of his team.
    const char* getLetter() const { return seatId % 2 == 1 ? "A" : "B"; }

    bool isFinish = false;
    /// The place in which he has finished, or 0.
    int ranking = 0;

    /// Undos that he has paid for in this match, and whether he wants to be offered any.
    int undos = 0;
    bool wantsUndo = true;

    /// The server plays for him.
    bool isAutoPlay = false;
    /// He has left the match.
    bool isOffLine = false;
    long long offlineTime = 0;

    /// Seconds that were left of his turn when the room was last told, 0 for a full one.
    double progress_time = 0;

    /// Takes over what the server says of him. The place in which he has finished comes by itself.
    void update(const PlayerRow& row);
};

} // namespace ludo
