#pragma once

#include "app/GameEntryArgs.h"

#include <functional>

namespace ludo {

struct TeamEntered;

/// Where the members of a team wait for its match, which opens by itself when the server has found opponents.
class TeamLobby {
public:
    /// Goes to a friend's team. A waiting view covers the scene there, with a way out. `otherwise` and `shortage` come
    /// as HttpRequest says.
    static void join(long long teamId, std::function<void()> otherwise, std::function<void()> shortage);
    /// To the team that he was in when the client ended: its match begins with him, and takes his stake.
    static void comeBack(const GameEntryArgs& team);
    /// Enters the team that the player has founded. `entered` and `refused` come as TeamEntry says.
    static void wait(const GameEntryArgs& team, std::function<void(const TeamEntered& team)> entered,
                     std::function<void()> refused);
    static void leave();
};

} // namespace ludo
