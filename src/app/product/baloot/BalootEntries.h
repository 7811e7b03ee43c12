#pragma once

#include "app/GameEntryArgs.h"

#include <functional>

namespace baloot {

/// The arguments that only Baloot's hall takes when it opens: `own` of GameEntryArgs.
struct HallEntry {
    bool toTournament = false;
};
void enterHallForTournament();

// The ways to a table, and out of the search for one: see RoomEntry.

void enterRoom(const GameEntryArgs& args);
/// Makes the room of the player's tournament, and leads to its table. Does nothing while the account names no game
/// server for the tournament.
void enterTournament();
/// Leads the player back to a tournament. Takes its number from the room that the caller has made, since the account
/// may already name the next tournament, or none.
void comeBackToTournament(const GameEntryArgs& args);
/// Leads the player from the hall to a tournament that has begun, if they have signed up for it. Called every second in
/// the hall. Does nothing once the player is at the table or has been refused for good.
void followTournament();
/// Keeps followTournament() from leading the player to the next tournament. Its own button still lets them in.
void declineTournament();
/// Gives up the search for players, if there is one, and then calls `next`. If all four players have been found by
/// then, the game begins instead.
void leaveSearch(std::function<void()> next);

} // namespace baloot
