#pragma once

#include <nlohmann/json.hpp>

#include <vector>

namespace server {

/// A way to play that players find in the hall of a game.
struct Hall {
    int gameId;
    int hid;
    /// What a player needs to come in, where the room does not choose its own ante.
    long long ante;
    /// The antes to choose from.
    std::vector<long long> antes;
    /// Its tables are found by their number alone.
    bool isPrivate = false;

    /// The row of the login reply.
    nlohmann::json record() const;
};

constexpr int kLudoTeamHall = 2;
constexpr int kDiceCampaignHall = 10;
constexpr int kDiceFriendsHall = 11;
constexpr int kTournamentHall = 26;
constexpr int kGuessHall = 27;
constexpr int kSpyQuickHall = 28;

const std::vector<Hall>& halls();
/// Null when there is none.
const Hall* findHall(int hid);

} // namespace server
