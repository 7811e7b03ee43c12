#pragma once

#include "app/product/baloot/model/BalootType.h"
#include "app/product/baloot/model/RoomMessages.h"
#include "app/utils/models/BasePlayer.h"

namespace baloot {

/// A player at the table, with their hand.
class PlayerInfo : public BasePlayer {
public:
    int sex = 0;
    int level = 0;
    int win_num = 0;
    int fail_num = 0;

    long long getGold() const { return gold_; }
    void setGold(long long gold); // raises BALOOT_UPDATE_PLAYER_GOLD

    /// 0 for each card that only this player can see.
    Cards hand_cards;
    /// Tricks that the player has won.
    int tricks = 0;
    /// The latest bid.
    int bid = NoBid;
    /// 0 unless the server plays for this player.
    int online_state = 0;
    bool isOnline() const { return online_state == 0; }
    /// The player has left the game. The server plays their cards.
    bool hasLeft = false;

    /// Takes over what the server says of the player.
    void update(const PlayerRow& row);
    /// Forgets the last deal.
    void reset();

private:
    long long gold_ = 0;
};

} // namespace baloot
