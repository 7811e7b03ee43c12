#pragma once

#include "app/GameEntryArgs.h"

namespace yahtzee {

/// The way into a match: see RoomEntry.
void enterRoom(const GameEntryArgs& args);

} // namespace yahtzee
