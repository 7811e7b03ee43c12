#include "app/GameIds.h"
#include "app/product/ludo/config/LudoConfigHelp.h"
#include "app/product/yahtzee/config/YahtzeeConfigHelp.h"
#include "server/lobby/Halls.h"
#include "server/lobby/Records.h"
#include "server/lobby/Season.h"
#include "server/requests/Handlers.h"

#include <algorithm>

namespace server {

namespace {

constexpr int kTitan = 5;
constexpr size_t kLongestRanking = 50;
constexpr int kTournamentFee = 500;

template <class Condition>
json ranking(const Request& request, long long Account::*value, const char* name, const Condition& condition)
{
    std::vector<const Account*> players;
    for (const Account& account : request.lobby.accounts())
        if (condition(account))
            players.push_back(&account);
    std::stable_sort(players.begin(), players.end(),
                     [=](const Account* a, const Account* b) { return a->*value > b->*value; });
    players.resize(std::min(players.size(), kLongestRanking));
    json rows = json::array();
    for (const Account* player : players) {
        rows.push_back(rowOf(*player, request.gameId));
        rows.back()[name] = player->*value;
    }
    return rows;
}

json scoreRecord(Lobby& lobby, long long playerId, long long score)
{
    json row = rowOf(*lobby.findPlayer(playerId), GAME_BALOOT_ID);
    row["matchScore"] = score;
    return row;
}

} // namespace

json showRanking(const Request& request)
{
    const bool byPoints = request.number("type") == 1;
    const long long league = request.number("rankingIndex");
    json reply{{"next_award_time", endOfWeek(request.lobby.now())},
               {"isHaveGift", int(request.account.leaguePrize)},
               {"cj_switch", 1},
               {"myInfo", rowOf(request.account, request.gameId)}};
    reply["myInfo"].update({{"sum_gold", request.account.weekGold}, {"sum_integral", request.account.weekPoints}});
    reply["ranking"] =
        byPoints
            ? ranking(request, &Account::weekPoints, "sum_integral", [](const Account&) { return true; })
            : ranking(request, &Account::weekGold, "sum_gold", [=](const Account& a) { return a.league == league; });
    return reply;
}

json takeLeaguePrize(const Request& request)
{
    Account& account = request.account;
    if (!account.leaguePrize)
        return refusal("No prize waits for you.");
    account.leaguePrize = false;
    // Only new players have a prize to take. They get it as if they had been eighth last week.
    constexpr int kPlace = 8;
    const std::vector<GroupRank>& groups =
        request.gameId == GAME_YAHTZEE_ID ? YahtzeeConfigHelp::getGroupRank() : LudoConfigHelp::getGroupRank();
    const std::vector<int>& prizes = groups.at(2).rank_num_number;
    const int diamonds = prizes.at(size_t(kTitan - account.lastLeague)); // the list begins with the titan league
    account.diamonds += diamonds;
    return {{"last_ranking_index", account.lastLeague},
            {"last_ranking", kPlace},
            {"diamonds_add", diamonds},
            {"diamonds", account.diamonds}};
}

// ---- Baloot's tournaments

json tournamentRecord(const Lobby& lobby, const Account& account)
{
    const std::shared_ptr<Table> table = account.table.lock();
    const bool isPlaying = table && table->terms.hid == kTournamentHall;
    const bool enrolled = account.tournament && (isPlaying || account.tournament >= lobby.nextTournament() - 1);
    const long long tournament = enrolled ? account.tournament : lobby.nextTournament();
    return {{"match_id", tournament},
            {"begin_time", lobby.beginOf(tournament)},
            {"is_enroll", int(enrolled)},
            {"enroll_gold", kTournamentFee},
            {"hid", kTournamentHall},
            {"gameServer",
             {{"url", "127.0.0.1"}, {"port", lobby.gamePort}, {"hid", kTournamentHall}, {"game_id", GAME_BALOOT_ID}}}};
}

json signUpForTournament(const Request& request)
{
    constexpr long long kLastMinute = 60;
    const long long next = request.lobby.nextTournament();
    if (request.account.tournament == next)
        return refusal("You have signed up already.");
    if (request.lobby.beginOf(next) - request.lobby.now() < kLastMinute)
        return refusal("Sign-up is closed. Join the next tournament!");
    if (!request.account.pay(kTournamentFee, 0))
        return refusal("You need " + std::to_string(kTournamentFee) + " gold to sign up.");
    request.account.tournament = next;
    return {{"matchInfo", tournamentRecord(request.lobby, request.account)}, {"gold", request.account.gold}};
}

/// Ranks the players of the tournament that the client names. If nobody has played it, each player's score in their
/// last tournament counts.
json showTournamentRanking(const Request& request)
{
    const auto tournament = request.lobby.played.find(request.number("matchId"));
    const auto hasPlayed = [](const Account& account) { return account.tournamentScore > 0; };
    json rows = json::array();
    if (tournament == request.lobby.played.end())
        rows = ranking(request, &Account::tournamentScore, "matchScore", hasPlayed);
    else
        for (const Tournament::Row& row : tournament->second.standings())
            rows.push_back(scoreRecord(request.lobby, row.playerId, row.score));
    return {{"ranking", rows}, {"lastRanking", championRecords(request.lobby)}};
}

json championRecords(Lobby& lobby)
{
    json rows = json::array();
    for (const auto& [playerId, score] : lobby.champions)
        rows.push_back(scoreRecord(lobby, playerId, score));
    return rows;
}

} // namespace server
