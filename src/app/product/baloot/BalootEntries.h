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
/// To the one whose number and address are known: his account may tell of the next one, or of none.
void comeBackToTournament(const GameEntryArgs& args);
/// From the hall to the tournament that has begun, when the player has signed up for it: until he is there, or has been
/// refused.
void followTournament();
/// Goes on when nobody is looked for any more. Who has found his table by then plays there.
void leaveSearch(std::function<void()> next);

} // namespace baloot
