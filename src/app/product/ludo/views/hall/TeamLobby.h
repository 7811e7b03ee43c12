#pragma once

#include "app/GameEntryArgs.h"

#include <functional>

namespace ludo {

class TeamPage;

/// Leads the player into a team, where they wait for its match. The match opens by itself when the server has found
/// opponents.
class TeamLobby {
public:
    /// Joins a friend's team, and then shows it over the running scene. Calls `shortage` if the player cannot afford to
    /// join, and `otherwise` if the request fails for another reason.
    static void join(long long teamId, std::function<void()> otherwise, std::function<void()> shortage);
    /// Leads the player back to their team after a login, since its match will take their stake.
    static void comeBack(const GameEntryArgs& team);
    /// Enters the team that the player has founded. `page` shows its members, and closes if the player is not let in.
    static void wait(const GameEntryArgs& team, TeamPage& page);
    static void leave();
};

} // namespace ludo
