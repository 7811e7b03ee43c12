#pragma once

#include <map>
#include <nlohmann/json_fwd.hpp>
#include <string>
#include <vector>

namespace server {

/// A way to play that players find in the hall of a game. Its table brings it along: see REGISTER_TABLE.
struct Hall {
    int hid;
    /// What a player needs to come in, where the room does not choose its own ante.
    long long ante;
    /// The antes to choose from.
    std::vector<long long> antes;
    /// Its tables are found by their number alone.
    bool isPrivate = false;
    /// As the game's client tells its halls apart.
    int type = 1;
    /// The antes that open up with a level, as numbers from 1 on. Without any, all are open.
    std::map<std::string, std::vector<int>> opensAtLevel;
    int gameId = 0;

    /// The row of the login reply.
    nlohmann::json record() const;
};

constexpr int kLudoTeamHall = 2;
constexpr int kDiceCampaignHall = 10;
constexpr int kDiceFriendsHall = 11;
constexpr int kTournamentHall = 26;
constexpr int kGuessHall = 27;
constexpr int kSpyQuickHall = 28;

/// Those of a game stand together, as the client's hall shows them.
const std::vector<Hall>& halls();
/// Throws when a number is taken.
void addHalls(int gameId, std::vector<Hall> halls);
/// Null when there is none.
const Hall* findHall(int hid);

} // namespace server
