#pragma once

#include "app/GameEntryArgs.h"

namespace guess {

/// Into the drawing room of `app->gameUser`. The game has no hall: who is refused leaves.
void enterRoom(const GameEntryArgs& args);
/// Back to the host; on a desktop, to the login.
void leaveGame();

} // namespace guess
