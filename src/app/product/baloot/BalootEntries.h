#pragma once

#include "app/GameEntryArgs.h"

#include <functional>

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
/// From the hall to the tournament that has begun, when the player has signed up for it: once, whatever comes of it.
void followTournament();
/// He has given up the line at his table: once a server answers again, followTournament() leads him back.
void awaitTournament();
/// One has answered.
void resumeTournament();
/// Goes on when nobody is looked for any more. Who has found his table by then plays there.
void leaveSearch(std::function<void()> next);

} // namespace baloot
