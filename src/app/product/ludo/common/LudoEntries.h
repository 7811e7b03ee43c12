#pragma once

#include <functional>
#include <string>

namespace ludo {

// What Ludo alone needs to know when a scene is entered: `own` of GameEntryArgs.

struct TeamEntry {
    bool isJoin = false;            // into a team that exists
    std::function<void()> callback; // the team's server has let the player in
};

/// A match on one device.
struct OfflineEntry {
    std::string room; // who plays and how they stand: see GameUserOffline
};

} // namespace ludo
