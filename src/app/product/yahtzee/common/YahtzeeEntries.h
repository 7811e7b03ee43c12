#pragma once

#include "app/GameEntryArgs.h"

namespace yahtzee {

/// Connects to a room's game server, and opens the match scene when the room is ready for it.
void enterRoom(const GameEntryArgs& args);

} // namespace yahtzee
