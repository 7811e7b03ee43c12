#pragma once

#include "app/product/guess/model/RoomMessages.h"
#include "app/utils/models/PartyPlayer.h"

namespace guess {

/// Somebody in a room of draw-and-guess.
class PlayerInfo : public PartyPlayer {
public:
    /// Points in the game. They stay until the next game begins.
    int sum_score = 0;
    /// How often this person has asked for other words in this turn. The first time is free.
    int refresh_num = 0;

    void update(const PlayerRow& row)
    {
        PartyPlayer::update(static_cast<const party::SeatRow&>(row));
        sum_score = row.sum_score;
        refresh_num = row.refresh_num;
    }
    void resetInfo() override
    {
        PartyPlayer::resetInfo();
        refresh_num = 0;
    }
};

} // namespace guess
