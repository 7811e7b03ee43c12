#pragma once

#include "app/GameEntryArgs.h"

#include <string>

namespace baloot {

// The ways to a table: see RoomEntry.

void enterRoom(const GameEntryArgs& args);

/// Why the server does not let a player in; "" for a status that nobody is told of.
std::string getLoginTip(int status);

} // namespace baloot
