#pragma once

#include "app/GameEntryArgs.h"

#include <string>

namespace yahtzee {

/// The way into a match: see RoomEntry.
void enterRoom(const GameEntryArgs& args);
/// Why the server does not let a player in; "" for a status that nobody is told of.
std::string getLoginTip(int status);

} // namespace yahtzee
