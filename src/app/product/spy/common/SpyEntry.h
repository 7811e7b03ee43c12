#pragma once

#include "app/GameEntryArgs.h"

namespace spy {

/// With less, no room lets anybody in.
constexpr long long kLeastGold = 200;

/// What the spy game's hall alone needs to know: `own` of GameEntryArgs.
struct HallEntry {
    /// The player has too little gold for another game.
    bool isTooPoor = false;
};

/// The way into a room: see RoomEntry.
void enterRoom(const GameEntryArgs& args);

} // namespace spy
