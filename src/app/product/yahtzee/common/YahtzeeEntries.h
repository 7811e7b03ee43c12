#pragma once

#include "app/GameEntryArgs.h"

namespace yahtzee {

/// Leads into a match: see RoomEntry.
void enterRoom(const GameEntryArgs& args);

} // namespace yahtzee
