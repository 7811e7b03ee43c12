#pragma once

#include "app/product/ludo/model/GameUser.h"
#include "app/utils/views/match/Invitations.h"
#include "app/utils/views/match/PrivateRoomTip.h"

// Ludo's texts for views that it shares with other games.

namespace ludo {

Invitations::Card invitationTo(const GameUser& room);
Invitations::Card invitationTo(RoomKind kind, long long number, Mode mode, long long ante);
PrivateRoomTip::Room waitingRoom(const GameUser& room);

} // namespace ludo
