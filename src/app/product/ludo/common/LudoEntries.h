#pragma once

#include "app/GameEntryArgs.h"

#include <functional>
#include <string>

namespace ludo {

struct TeamEntered;

// Records that Ludo passes on in `GameEntryArgs::own`.

struct TeamEntry {
    /// Called when the server has let the player into the team, and whenever somebody joins or leaves it.
    std::function<void(const TeamEntered& team)> entered;
    std::function<void()> refused; // called when the player is not let in, or is put out; a notice has told them
};

struct OfflineEntry {
    std::string room; // the match, described in JSON: see GameUserOffline
};
void enterOffline(const std::string& room, bool isGuide = false);

// Functions that lead the player to a match on a game server: see RoomEntry.

void enterRoom(const GameEntryArgs& args);
void enterTeam(const GameEntryArgs& args);
/// Leads to a match that has begun while the player's line was lost. If there is none, the player reads that the room
/// is closed.
void findMatch();

} // namespace ludo
