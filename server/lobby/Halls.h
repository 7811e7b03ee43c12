#pragma once

#include <map>
#include <nlohmann/json_fwd.hpp>
#include <string>
#include <vector>

namespace server {

/// A kind of match, which players choose in the game's hall. Draw-and-guess has only one, and no hall in the client.
/// REGISTER_TABLE adds it to halls().
struct Hall {
    int hid;
    /// The stake, unless players choose one of `antes`.
    long long ante;
    std::vector<long long> antes;
    /// Whether players can join a table of this hall only by the table's number.
    bool isPrivate = false;
    /// 2 tells the client that this hall has Baloot's private tables.
    int type = 1;
    /// The stakes that open at each player level: 1 for the first of `antes`. Without any level, all are open.
    std::map<std::string, std::vector<int>> opensAtLevel;
    int gameId = 0;

    /// The hall's row in the reply to a login.
    nlohmann::json record() const;
};

constexpr int kLudoTeamHall = 2;
constexpr int kDiceCampaignHall = 10;
constexpr int kDiceFriendsHall = 11;
constexpr int kTournamentHall = 26;
constexpr int kGuessHall = 27;
constexpr int kSpyQuickHall = 28;

/// All halls, each game's in the order in which the client shows them.
const std::vector<Hall>& halls();
/// Adds a game's halls. Throws when another hall has the same `hid`.
void addHalls(int gameId, std::vector<Hall> halls);
const Hall* findHall(int hid);

} // namespace server
