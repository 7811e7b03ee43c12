#pragma once

#include "app/product/yahtzee/model/GameUser.h"
#include "app/utils/views/match/Invitations.h"
#include "app/utils/views/match/PrivateRoomTip.h"

namespace yahtzee {

/// What the shared views say of a room of the dice game.
Invitations::Card invitationTo(const GameUser& room);
PrivateRoomTip::Room waitingRoom(const GameUser& room);
/// Says who has come to a friends' room, or nothing.
std::string presentText(const GameUser& room);
/// Of an own challenge: when the other one plays.
std::string laterText(const GameUser& room);

} // namespace yahtzee
