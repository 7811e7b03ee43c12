#pragma once

#include "app/product/ludo/model/GameUser.h"
#include "app/utils/views/match/Invitations.h"
#include "app/utils/views/match/PrivateRoomTip.h"

// What the views that all matches share say of a Ludo room.

namespace ludo {

Invitations::Card invitationTo(const GameUser& room);
/// To the team or the table with this number, in which the player waits for others.
Invitations::Card invitationTo(RoomKind kind, long long number, Mode mode, long long ante);
/// A private room that waits for its players. The first seat begins the match.
PrivateRoomTip::Room waitingRoom(const GameUser& room);

} // namespace ludo
