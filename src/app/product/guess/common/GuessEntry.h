#pragma once

#include "app/GameEntryArgs.h"

namespace guess {

/// Leads into the drawing room of `app->gameUser`. If that room refuses the player, leads into another one, since this
/// game has no hall.
void enterRoom(const GameEntryArgs& args);
/// Leads into whichever room the server finds. A player who can't pay for one leaves the game.
void findRoom();
/// Leads back to the host app, or on a desktop to the login.
void leaveGame();

} // namespace guess
