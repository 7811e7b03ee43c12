#pragma once

#include "app/product/yahtzee/model/RoomMessages.h"
#include "app/product/yahtzee/model/Side.h"
#include "app/utils/models/BasePlayer.h"

namespace yahtzee {

class PlayerInfo : public BasePlayer, public Side {
public:
    int sex = 0;
    int petId = 0;
    int skinId = kPlainDice;
    static constexpr int kPlainDice = 2001;
    int winsInARow = 0;
    /// Rolls that the player has paid for in this match.
    int boughtInMatch = 0;
    bool autoPlay = false;
    /// Seconds from which the clock at the player's seat next starts; 0 for a full turn.
    int secondsLeft = 0;
    /// Whether the player has left the match. Their seat shows this until the result comes.
    bool hasLeft = false;

    /// Takes over what the server says of the player. A box that has been filled stays filled.
    void update(const PlayerRow& row);
    void takeScore(const ScoredTurn& turn);
};

} // namespace yahtzee
