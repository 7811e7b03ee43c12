#pragma once

#include "app/GameEntryArgs.h"

#include <string>

namespace guess {

/// Into the drawing room of `app->gameUser`. The game has no hall: who is refused leaves.
void enterRoom(const GameEntryArgs& args);
/// Why the server does not let somebody in. "" for a status that has no words.
std::string getLoginTip(int status);
/// Back to the host; on a desktop, to the login.
void leaveGame();

} // namespace guess
