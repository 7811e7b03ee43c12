#include "tests/ways/Friends.h"

#include "server/lobby/Halls.h"

namespace ways {

server::Account& Friends::next()
{
    return *server_.lobby.logIn("friend " + std::to_string(++count_));
}

long long Friends::openTable(int hid)
{
    const server::Hall& hall = *server::findHall(hid);
    server::Terms terms{hall.gameId, hid, hall.antes.empty() ? hall.ante : hall.antes.front(), 1};
    terms.isPrivate = true;
    server::Account& owner = next();
    const std::shared_ptr<server::Table> table = server_.lobby.sitDown(owner, terms);
    table->onArrive(*table->find(owner.playerId));
    return table->roomId;
}

void Friends::invite(const server::Account& player, long long room)
{
    const std::shared_ptr<server::Table> table = server_.lobby.findTable(room);
    const server::Account& owner = table->players().front().account;
    const char* number = table->terms.hid == server::kLudoTeamHall ? "teamId" : "roomId";
    server_.host.exchange(
        {{"aid", owner.aid},
         {"to", {player.aid}},
         {"news", "invitation"},
         {"record", {{"name", owner.username}, {"gameId", table->terms.gameId}, {"room", {{number, room}}}}}});
}

void Friends::join(server::Table& table)
{
    while (int(table.players().size()) < table.seats()) {
        server::Account& guest = next();
        server_.lobby.sitDown(guest, table);
        table.onArrive(*table.find(guest.playerId));
    }
}

void Friends::start(server::Table& table, const Place& place)
{
    if (place.friendsHall && place.start)
        table.onCommand(*table.find(table.players().front().id()), place.start, nlohmann::json::array());
}

} // namespace ways
