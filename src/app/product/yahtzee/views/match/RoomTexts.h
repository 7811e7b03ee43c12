#pragma once

#include "app/product/yahtzee/model/GameUser.h"
#include "app/utils/views/match/Invitations.h"
#include "app/utils/views/match/PrivateRoomTip.h"

namespace yahtzee {

/// What a room of the dice game shows in the views that all games share.
Invitations::Card invitationTo(const GameUser& room);
PrivateRoomTip::Room waitingRoom(const GameUser& room);
/// The text that says who has come to a friends' room. Empty while the player is alone.
std::string presentText(const GameUser& room);
/// The text that says that the opponent of a challenge plays later.
std::string laterText(const GameUser& room);
/// The text that says when the pet of a lost stage plays again. Empty if the stage is not locked, as far as the account
/// knows.
std::string nextTryText(const GameUser& room);

} // namespace yahtzee
