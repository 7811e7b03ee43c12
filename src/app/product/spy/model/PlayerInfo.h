#pragma once

#include "app/product/spy/model/RoomMessages.h"
#include "app/utils/models/PartyPlayer.h"

namespace spy {

class PlayerInfo : public PartyPlayer {
public:
    bool isOut = false;
    /// The player's role: Unknown until the player is out, even to themselves.
    int role = Unknown;
    /// Whether a new vote decides between this player and others, since equally many have accused them.
    bool isTied = false;
    /// Whether the player has described or guessed the word in this stage, or has begun to speak. What others write
    /// counts only once the server has sent all descriptions.
    bool hasDescribed = false;
    /// What the player has written about the word, until the vote is over.
    std::string description;

    void update(const SeatRow& row);
    void resetInfo() override;
};

} // namespace spy
