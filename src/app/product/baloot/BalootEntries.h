#pragma once

#include "app/GameEntryArgs.h"

#include <functional>

namespace baloot {

/// What is passed to Baloot's hall alone when it opens: `own` of GameEntryArgs.
struct HallEntry {
    /// The player wants to see the next tournament.
    bool toTournament = false;
};
void enterHallForTournament();

// The ways to a table: see RoomEntry.

void enterRoom(const GameEntryArgs& args);
/// Makes the room of the player's tournament, and leads to its table. Does nothing without a tournament.
void enterTournament();
/// Leads back to the tournament that a reply has named. The account may already have the next one, or none.
void comeBackToTournament(const GameEntryArgs& args);
/// Leads from the hall to a tournament that has begun, if the player has signed up for it. Called every second, until
/// the player is there or has been refused.
void followTournament();
/// Gives up the search for players, and then calls `next`. If a table has been found by then, the player plays there.
void leaveSearch(std::function<void()> next);

} // namespace baloot
