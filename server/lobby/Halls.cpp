#include "server/lobby/Halls.h"

#include "app/GameIds.h"
#include "engine/io/Json.h"

#include <algorithm>

namespace server {

namespace {

/// Ludo's antes open up level by level.
constexpr const char* kLudoLimits = R"({"1": [1, 2, 3], "5": [4], "8": [5], "12": [6]})";
constexpr int kBalootPrivateTables = 2;

} // namespace

json Hall::record() const
{
    json steps = json::object();
    for (size_t i = 0; i < antes.size(); ++i)
        steps[std::to_string(i + 1)] = antes[i];
    if (gameId == GAME_LUDO_ID)
        steps = {{"limit", json::parse(kLudoLimits)}, {"ante_config", steps}};
    return {{"game_id", gameId},
            {"hid", hid},
            {"ante", ante},
            {"hall_type", gameId == GAME_BALOOT_ID && isPrivate ? kBalootPrivateTables : 1},
            {"ante_config", Json::encode(steps)}};
}

const std::vector<Hall>& halls()
{
    // The clients' halls show them in this order.
    static const std::vector<long long> ludo{100, 500, 1000, 5000, 10000, 50000};
    static const std::vector<long long> dice{200, 500, 1000, 5000, 20000};
    static const std::vector<long long> baloot{500, 2000, 10000, 50000};
    static const std::vector<Hall> halls{
        {GAME_LUDO_ID, 1, 0, ludo},
        {GAME_LUDO_ID, kLudoTeamHall, 0, ludo, true},
        {GAME_LUDO_ID, 3, 0, ludo},
        {GAME_LUDO_ID, 4, 0, ludo, true},
        {GAME_LUDO_ID, 5, 0, {}}, // pass-and-play, which needs no server
        {GAME_YAHTZEE_ID, kDiceCampaignHall, 0, {}, true},
        {GAME_YAHTZEE_ID, kDiceFriendsHall, 0, dice, true},
        {GAME_YAHTZEE_ID, 12, 0, dice},
        {GAME_BALOOT_ID, 20, 500, {}},
        {GAME_BALOOT_ID, 21, 2000, {}},
        {GAME_BALOOT_ID, 22, 10000, {}},
        {GAME_BALOOT_ID, 23, 50000, {}},
        {GAME_BALOOT_ID, 25, 0, baloot, true},
        {GAME_SPY_ID, kSpyQuickHall, 200, {}},
        {GAME_SPY_ID, 29, 200, {}},
        {GAME_SPY_ID, 30, 200, {}},
        {GAME_SPY_ID, 31, 200, {}},
        {GAME_GUESS_ID, kGuessHall, 500, {}},
        {GAME_BALOOT_ID, kTournamentHall, 0, {}},
    };
    return halls;
}

const Hall* findHall(int hid)
{
    auto found = std::find_if(halls().begin(), halls().end(), [=](const Hall& hall) { return hall.hid == hid; });
    return found == halls().end() ? nullptr : &*found;
}

} // namespace server
