#pragma once

#include "app/GameEntryArgs.h"

#include <functional>

namespace ludo {

struct TeamEntered;

/// Leads the player into a team, where they wait for its match. The match opens by itself when the server has found
/// opponents.
class TeamLobby {
public:
    /// Joins a friend's team, and then shows a view from which the player can leave the team. Calls `shortage` if they
    /// cannot afford to join, and `otherwise` if the request fails for another reason.
    static void join(long long teamId, std::function<void()> otherwise, std::function<void()> shortage);
    /// Leads the player back to their team after a login, since its match will take their stake.
    static void comeBack(const GameEntryArgs& team);
    /// Enters the team that the player has founded. Calls `entered` then, and whenever somebody joins or leaves the
    /// team.
    static void wait(const GameEntryArgs& team, std::function<void(const TeamEntered& team)> entered,
                     std::function<void()> refused);
    static void leave();
};

} // namespace ludo
