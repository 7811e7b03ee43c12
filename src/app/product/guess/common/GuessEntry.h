#pragma once

#include "app/GameEntryArgs.h"

namespace guess {

/// Into the drawing room of `app->gameUser`. The game has no hall: who is refused gets another one.
void enterRoom(const GameEntryArgs& args);
/// Into whichever room the server finds for him. Who cannot pay for one leaves.
void findRoom();
/// Back to the host; on a desktop, to the login.
void leaveGame();

} // namespace guess
