#pragma once

#include "app/GameEntryArgs.h"

namespace guess {

/// Leads the player into the room `app->gameUser`. If they are refused, goes on with findRoom().
void enterRoom(const GameEntryArgs& args);
/// Leads the player to a postponed call or to the hall of the game that they came from; otherwise into whichever room
/// the server finds. A player who can't pay for a room leaves the game.
void findRoom();
/// Leads the player to a postponed call or to the hall of the game that they came from; otherwise back to the host app,
/// or on a desktop to the login.
void leaveGame();

} // namespace guess
