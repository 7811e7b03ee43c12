#pragma once

#include "app/GameEntryArgs.h"

#include <functional>

namespace ludo {

struct TeamEntered;

/// Leads the player into a team, where they wait for its match. The match opens by itself when the server has found
/// opponents.
class TeamLobby {
public:
    /// Joins a friend's team. While the player waits there, a view from which they can leave covers the scene.
    /// `otherwise` and `shortage` are called as HttpRequest says.
    static void join(long long teamId, std::function<void()> otherwise, std::function<void()> shortage);
    /// Leads back to the team that the player was in when the client ended. They still belong to it, and its match will
    /// take their stake.
    static void comeBack(const GameEntryArgs& team);
    /// Enters the team that the player has founded. `entered` and `refused` are called as TeamEntry says.
    static void wait(const GameEntryArgs& team, std::function<void(const TeamEntered& team)> entered,
                     std::function<void()> refused);
    static void leave();
};

} // namespace ludo
