#pragma once

#include "app/GameEntryArgs.h"

namespace spy {

/// The least gold with which a room lets a player in.
constexpr long long kLeastGold = 200;

/// What is passed to the spy game's hall alone when it opens: `own` of GameEntryArgs.
struct HallEntry {
    /// Whether the player has too little gold for another game.
    bool isTooPoor = false;
};

/// Leads into a room: see RoomEntry.
void enterRoom(const GameEntryArgs& args);

} // namespace spy
