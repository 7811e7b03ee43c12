#pragma once

#include "app/product/yahtzee/model/RoomMessages.h"
#include "app/product/yahtzee/model/Side.h"
#include "app/utils/models/BasePlayer.h"

namespace yahtzee {

/// A player in the room, with his score sheet and his dice.
class PlayerInfo : public BasePlayer, public Side {
public:
    int sex = 0;
    int petId = 0;
    /// Of his dice.
    int skinId = kPlainDice;
    static constexpr int kPlainDice = 2001;
    int winsInARow = 0;
    /// Rolls that he has paid for in this match.
    int boughtInMatch = 0;
    /// The server plays for him.
    bool autoPlay = false;
    /// Of his turn, when the room was last told; 0 for a full one.
    int secondsLeft = 0;
    /// He has left the match. His seat shows it until the result does.
    bool hasLeft = false;

    /// Takes over what the server says of him, and keeps the rest. A box that has been filled stays so.
    void update(const PlayerRow& row);
    void takeScore(const ScoredTurn& turn);
};

} // namespace yahtzee
