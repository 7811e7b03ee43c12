#pragma once

#include "app/utils/models/BasePlayer.h"
#include "app/utils/models/PartyMessages.h"

/// Somebody in a PartyRoom: at the table, or looking on without a seat.
class PartyPlayer : public BasePlayer {
public:
    int sex = 0; // 1 is male
    bool isReady = true;
    int cancel_ready_num = 0;
    int left_game_ready = 0;
    int cur_score = 0;

    /// Raised by setReady().
    static constexpr const char* CHANGED = "changed";
    void setReady(bool ready);

    void update(const party::PersonRow& row);
    void update(const party::SeatRow& row);
    /// Clears what belongs to one game.
    virtual void resetInfo();
};
