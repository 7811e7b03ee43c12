#include "app/GameIds.h"
#include "server/lobby/Halls.h"
#include "server/requests/Handlers.h"

#include <algorithm>
#include <map>

namespace server {

namespace {

json entrance(const Call& call, const Table& table)
{
    json reply = wayTo(call.lobby, table);
    reply["gold"] = call.account.gold;
    return reply;
}

/// The hall's terms, or a refusal.
json checkHall(const Call& call, int hid, Terms& terms)
{
    const Hall* hall = findHall(hid);
    if (!hall)
        return refusal("There is no hall " + std::to_string(hid) + ".");
    const long long ante = hall->antes.empty() ? hall->ante : call.number("ante");
    if (!hall->antes.empty() && std::find(hall->antes.begin(), hall->antes.end(), ante) == hall->antes.end())
        return refusal("Nobody plays for " + std::to_string(ante) + " gold in this hall.");
    if (call.account.gold < ante)
        return refusal("You need " + std::to_string(ante) + " gold to join.", kShortage);
    terms = {hall->gameId, hid, ante, int(call.number("play_model")), call.number("team") == 1};
    terms.isPrivate = hall->isPrivate;
    return {};
}

json join(const Call& call, int hid)
{
    Terms terms;
    const json refused = checkHall(call, hid, terms);
    return refused.is_null() ? takeSeat(call, terms) : refused;
}

/// Tables and teams share their numbers, and whoever types one learns only from the refusal that it is for the other.
json joinByNumber(const Call& call, long long roomId, bool isTeam)
{
    const std::shared_ptr<Table> table = call.lobby.findTable(roomId);
    if (!table || (table->terms.hid == kLudoTeamHall) != isTeam)
        return refusal("There is no room with this number.");
    if (call.account.gold < table->terms.ante)
        return refusal("You need " + std::to_string(table->terms.ante) + " gold to join.", kShortage);
    if (!call.lobby.sitDown(call.account, *table))
        return refusal("The room is full.");
    return entrance(call, *table);
}

/// Ludo's teams go by the number of their room.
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

json takeSeat(const Call& call, const Terms& terms)
{
    const std::shared_ptr<Table> table = call.lobby.sitDown(call.account, terms);
    if (!table)
        return refusal("The server has no table for game " + std::to_string(terms.gameId) + " yet.");
    return entrance(call, *table);
}

json joinHall(const Call& call)
{
    return join(call, int(call.number("hid")));
}

json joinRoom(const Call& call)
{
    return joinByNumber(call, call.number("roomId"), false);
}

json createTeam(const Call& call)
{
    return asTeam(join(call, kLudoTeamHall));
}

json joinTeam(const Call& call)
{
    return asTeam(joinByNumber(call, call.number("teamId"), true));
}

// ---- Matching

json joinAnySpyRoom(const Call& call)
{
    const std::shared_ptr<Table> waiting = call.lobby.findWaiting(GAME_SPY_ID);
    return join(call, waiting ? waiting->terms.hid : kSpyQuickHall);
}

/// A friend's table is none that was found for him.
json cancelMatching(const Call& call)
{
    const std::shared_ptr<Table> table = call.account.table.lock();
    if (table && !table->hasBegun() && !table->terms.isPrivate)
        call.lobby.standUp(call.account);
    return {};
}

json findMatch(const Call& call)
{
    const std::shared_ptr<Table> table = namedTable(call.lobby, call.account);
    return table ? wayTo(call.lobby, *table) : json();
}

json countPlayers(const Call& call)
{
    return {{"hallPlayerNum", playersByHall(call.lobby)}};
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
