#pragma once

#include "app/GameEntryArgs.h"

namespace spy {

/// What only the spy game's hall receives when it opens, as `own` of GameEntryArgs.
struct HallEntry {
    bool isTooPoor = false;
};

/// Leads into a room: see RoomEntry.
void enterRoom(const GameEntryArgs& args);

} // namespace spy
