#include "app/GameIds.h"
#include "server/lobby/Halls.h"
#include "server/requests/Handlers.h"

#include <algorithm>
#include <map>

namespace server {

namespace {

json entrance(const Request& request, const Table& table)
{
    json reply = wayTo(request.lobby, table);
    reply["gold"] = request.account.gold;
    return reply;
}

json checkHall(const Request& request, int hid, Terms& terms)
{
    const Hall* hall = findHall(hid);
    if (!hall)
        return refusal("There is no hall " + std::to_string(hid) + ".");
    const long long ante = hall->antes.empty() ? hall->ante : request.number("ante");
    if (!hall->antes.empty() && std::find(hall->antes.begin(), hall->antes.end(), ante) == hall->antes.end())
        return refusal("Nobody plays for " + std::to_string(ante) + " gold in this hall.");
    if (request.account.gold < ante)
        return refusal("You need " + std::to_string(ante) + " gold to join.", kShortage);
    terms = {hall->gameId, hid, ante, int(request.number("play_model")), request.number("team") == 1};
    terms.isPrivate = hall->isPrivate;
    return {};
}

json join(const Request& request, int hid)
{
    Terms terms;
    const json refused = checkHall(request, hid, terms);
    return refused.is_null() ? takeSeat(request, terms) : refused;
}

json joinByNumber(const Request& request, long long roomId, bool isTeam)
{
    const std::shared_ptr<Table> table = request.lobby.findTable(roomId);
    if (!table || (table->terms.hid == kLudoTeamHall) != isTeam)
        return refusalOf(request, "YA_ROOM_NOT_FOUND");
    if (request.account.gold < table->terms.ante)
        return refusal("You need " + std::to_string(table->terms.ante) + " gold to join.", kShortage);
    if (!request.lobby.sitDown(request.account, *table))
        return refusalOf(request, "YA_ROOM_MAN");
    return entrance(request, *table);
}

json asTeam(json reply)
{
    if (hasField(reply, "room"))
        reply.update({{"hid", kLudoTeamHall}, {"teamId", reply["room"]["room_id"]}});
    return reply;
}

} // namespace

std::shared_ptr<Table> namedTable(const Lobby& lobby, const Account& account)
{
    const std::shared_ptr<Table> table = account.table.lock();
    const bool isNamed = table && table->terms.hid != kTournamentHall && (table->hasBegun() || !lobby.namesOnlyMatches);
    return isNamed ? table : nullptr;
}

json wayTo(const Lobby& lobby, const Table& table)
{
    const Terms& terms = table.terms;
    return {{"gameServer", {{"url", "127.0.0.1"}, {"port", lobby.gamePort}, {"game_id", terms.gameId}}},
            {"room",
             {{"room_id", table.roomId},
              {"game_id", terms.gameId},
              {"hid", terms.hid},
              {"play", terms.playModel},
              {"ante", terms.ante},
              {"room_ante", terms.ante}}}};
}

json takeSeat(const Request& request, const Terms& terms)
{
    const std::shared_ptr<Table> table = request.lobby.sitDown(request.account, terms);
    if (!table)
        return refusal("The server has no table for game " + std::to_string(terms.gameId) + " yet.");
    return entrance(request, *table);
}

json joinHall(const Request& request)
{
    return join(request, int(request.number("hid")));
}

json joinRoom(const Request& request)
{
    return joinByNumber(request, request.number("roomId"), false);
}

json createTeam(const Request& request)
{
    return asTeam(join(request, kLudoTeamHall));
}

json joinTeam(const Request& request)
{
    return asTeam(joinByNumber(request, request.number("teamId"), true));
}

json joinAnySpyRoom(const Request& request)
{
    const std::shared_ptr<Table> waiting = request.lobby.findWaiting(GAME_SPY_ID);
    return join(request, waiting ? waiting->terms.hid : kSpyQuickHall);
}

json cancelMatching(const Request& request)
{
    const std::shared_ptr<Table> table = request.account.table.lock();
    if (table && !table->hasBegun() && !table->terms.isPrivate)
        request.lobby.standUp(request.account);
    return {};
}

json findMatch(const Request& request)
{
    const std::shared_ptr<Table> table = namedTable(request.lobby, request.account);
    return table ? wayTo(request.lobby, *table) : json();
}

json countPlayers(const Request& request)
{
    return {{"hallPlayerNum", playersByHall(request.lobby)}};
}

json playersByHall(const Lobby& lobby)
{
    std::map<int, int> players;
    for (const Account& account : lobby.accounts())
        if (const std::shared_ptr<Table> table = account.table.lock())
            ++players[table->terms.hid];
    json counts;
    for (const Hall& hall : halls())
        if (hall.gameId == GAME_BALOOT_ID)
            counts[std::to_string(hall.hid)] = players[hall.hid];
    return counts;
}

} // namespace server
