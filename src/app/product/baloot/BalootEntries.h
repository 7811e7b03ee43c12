#pragma once

#include "app/GameEntryArgs.h"

#include <string>

namespace baloot {

/// What the hall is told that others are not.
struct HallEntry {
    /// The player wants to see the next tournament.
    bool toTournament = false;
};
void enterHallForTournament();

// The ways to a table: see RoomEntry.

void enterRoom(const GameEntryArgs& args);
/// To the table of the player's tournament, for which it makes the room. Nothing happens when he has none.
void enterTournament();

} // namespace baloot
