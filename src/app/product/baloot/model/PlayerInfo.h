#pragma once

#include "app/product/baloot/model/BalootType.h"
#include "app/product/baloot/model/RoomMessages.h"
#include "app/utils/models/BasePlayer.h"

namespace baloot {

class PlayerInfo : public BasePlayer {
public:
    int sex = 0;
    int level = 0;
    int win_num = 0;
    int fail_num = 0;

    long long getGold() const { return gold_; }
    void setGold(long long gold); // raises BALOOT_UPDATE_PLAYER_GOLD

    /// The cards in the hand. For other players, each card is 0.
    Cards hand_cards;
    int tricks = 0;
    int bid = NoBid;
    /// 0 as long as the player plays; anything else when the server plays for them. Always 0 for other players.
    int online_state = 0;
    bool isOnline() const { return online_state == 0; }
    /// Whether the player has left the game. Then the server plays their cards.
    bool hasLeft = false;

    void update(const PlayerRow& row);
    void reset();

private:
    long long gold_ = 0;
};

} // namespace baloot
