#include "app/GameIds.h"
#include "engine/base/Log.h"
#include "server/lobby/Halls.h"
#include "server/lobby/Records.h"
#include "server/lobby/Season.h"
#include "server/requests/Handlers.h"

namespace server {

namespace {

constexpr int kLoggedIn = 401;
constexpr int kNobody = 402;
constexpr int kNoSuchRoom = 409;

json hallRecords(int gameId)
{
    json rows = json::array();
    for (const Hall& hall : halls())
        if (hall.gameId == gameId && hall.hid != kTournamentHall)
            rows.push_back(hall.record());
    return rows;
}

/// Seats the player at a table of draw-and-guess, which has no hall, unless they still have a seat. `before`: the
/// account that was logged in on the same client, or null. Players who come from another client keep their seat.
int enterDrawing(Lobby& lobby, Account& account, const Account* before, long long roomId)
{
    const std::shared_ptr<Table> table = account.table.lock();
    if (table && !(before == &account && table->hasGivenUp(account)))
        return kLoggedIn;
    const Hall& hall = *findHall(kGuessHall);
    if (account.gold < hall.ante)
        return kShortage;
    const std::shared_ptr<Table> friends = lobby.findTable(roomId);
    if (roomId && (!friends || !lobby.sitDown(account, *friends)))
        return kNoSuchRoom;
    if (!roomId)
        lobby.sitDown(account, {hall.gameId, hall.hid, hall.ante});
    return kLoggedIn;
}

json placeOf(const Lobby& lobby, const Account& account)
{
    const std::shared_ptr<Table> table = namedTable(lobby, account);
    if (!table)
        return json::object();
    if (table->terms.hid != kLudoTeamHall || table->hasBegun())
        return wayTo(lobby, *table);
    json players = json::array();
    for (const Table::Player& player : table->players())
        players.push_back(player.id());
    json team = wayTo(lobby, *table);
    team.update({{"teamId", table->roomId}, {"team_players", players}});
    return {{"teamInfo", team}, {"teamId", table->roomId}};
}

json partsOfGame(Lobby& lobby, const Account& account, int gameId)
{
    if (gameId != GAME_BALOOT_ID)
        return json::object();
    json tournament = tournamentRecord(lobby, account);
    // Players who have not signed up get no server's address: with it, the client would go to the tournament.
    if (tournament["is_enroll"] == 0)
        tournament.erase("gameServer");
    return {{"matchInfo", tournament},
            {"hallPlayerNum", playersByHall(lobby)},
            {"lastMatchRanking", championRecords(lobby)}};
}

} // namespace

json logIn(Lobby& lobby, const json& fields, const std::string& language, const Account* before)
{
    // On a desktop, the player types any name and password. On a phone, the host app has sent the player's `uid`.
    const std::string typed = toText(fields, "accName");
    const std::string name = typed.empty() ? toText(fields, "uid") : typed;
    if (name.empty())
        return {{"code", kNobody}};
    Account* account = lobby.logIn(name, language);
    if (!account)
        return refusal("Too many players have been here. Start the server again.");

    const int gameId = int(toInteger(fields, "gameId"));
    const int code =
        gameId == GAME_GUESS_ID ? enterDrawing(lobby, *account, before, toInteger(fields, "roomId")) : kLoggedIn;
    const long long weekEnds = endOfWeek(lobby.now());
    json reply{{"code", code},
               {"sessionId", account->sessionId},
               {"account", accountRecord(*account)},
               {"player", playerRecord(*account, gameId, lobby.now())},
               {"dayGift", {{"isTodayGift", 0}, {"dayIndex", 1}}},
               {"league", {{"league_start", weekEnds - kWeek}, {"league_end", weekEnds}}},
               {"hall", hallRecords(gameId)}};
    // New players hear of the league, and get its prize, only once they have won something in this game.
    if (account->leagueGames.count(gameId) && account->rewarded.insert("news of the league").second) {
        reply["rankingNotice"] = {{"current_ranking_index", account->league},
                                  {"last_ranking_index", account->lastLeague}};
        account->leaguePrize = true;
    }
    reply.update(placeOf(lobby, *account));
    reply.update(partsOfGame(lobby, *account, gameId));
    return reply;
}

json collectError(Lobby&, const json& fields)
{
    logLine("a client reports an error: %s", toText(fields, "msg").c_str());
    return {};
}

} // namespace server
