#pragma once

#include "app/product/spy/model/RoomMessages.h"
#include "app/utils/models/PartyPlayer.h"

namespace spy {

/// Somebody in a room of the spy game.
class PlayerInfo : public PartyPlayer {
public:
    /// Everybody has voted him out.
    bool isOut = false;
    /// Others are known only when they are out.
    int role = Unknown;
    /// As many have accused him as somebody else, and a new vote decides.
    bool isTied = false;
    /// In this stage, or he is speaking.
    bool hasDescribed = false;
    /// What he has said of his word, until the vote is over.
    std::string description;

    void update(const SeatRow& row);
    void resetInfo() override;
};

} // namespace spy
