#pragma once

#include "app/GameEntryArgs.h"

namespace spy {

/// The least gold with which a room lets a player in.
constexpr long long kLeastGold = 200;

/// What only the spy game's hall receives when it opens, as `own` of GameEntryArgs.
struct HallEntry {
    bool isTooPoor = false;
};

/// Leads into a room: see RoomEntry.
void enterRoom(const GameEntryArgs& args);

} // namespace spy
