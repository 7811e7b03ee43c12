#pragma once

#include "app/GameEntryArgs.h"

#include <functional>
#include <string>

namespace ludo {

struct TeamEntered;

// What Ludo alone needs to know when a scene is entered: `own` of GameEntryArgs.

struct TeamEntry {
    bool isJoin = false; // into a team that exists
    /// The team's server has let the player in, or tells who is in the team by now.
    std::function<void(const TeamEntered& team)> entered;
    std::function<void()> refused; // it has not, and the player has read why
};

/// A match on one device.
struct OfflineEntry {
    std::string room; // who plays and how they stand: see GameUserOffline
};
void enterOffline(const std::string& room, bool isGuide = false);

// The ways into a match against a server: see RoomEntry.

void enterRoom(const GameEntryArgs& args);
/// Into the lobby of a team, where the player waits until its match begins.
void enterTeam(const GameEntryArgs& args);
/// A match that has begun without him, though with his stake. Without one he reads that the room is closed.
void findMatch();

} // namespace ludo
