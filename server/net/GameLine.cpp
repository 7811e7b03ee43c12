#include "server/net/GameLine.h"

#include "app/utils/common/JsonValues.h"
#include "engine/base/Errors.h"
#include "engine/base/Log.h"
#include "server/lobby/Lobby.h"
#include "server/tables/Table.h"

namespace server {

namespace {

constexpr int kTeamLogin = 101;
constexpr int kTournamentLogin = 110;

constexpr int kNoSuchRoom = 9;

} // namespace

void GameLine::advance(double seconds)
{
    line_.advance(seconds);
    reader_.append(std::exchange(line_.received, {}));
    while (std::optional<TcpFrame> message = reader_.next()) {
        if (message->command != TcpFrame::Batch) {
            handle(*message);
            continue;
        }
        for (const TcpFrame& part : TcpFrame::unpackBatch(message->data))
            handle(part);
    }
    if (!reader_.damage().empty() && !line_.ended()) {
        logLine("a player's connection is closed: %s", reader_.damage().c_str());
        line_.breakOff();
    }
}

void GameLine::send(int command, json data)
{
    if (trouble_.matchesMute)
        return;
    if (trouble_.retell)
        trouble_.retell(data);
    note("hears", command, data);
    line_.send(TcpFrame{command, std::move(data)}.pack());
}

void GameLine::note(const char* what, int command, const json& data) const
{
    if (lobby_.logsTables && command != TcpFrame::Heartbeat)
        logLine("%lld %s %d %s", playerId_, what, command, Json::encode(data).c_str());
}

void GameLine::handle(const TcpFrame& message)
{
    if (message.command == TcpFrame::Heartbeat) {
        send(TcpFrame::Heartbeat, json::object());
    } else if (message.command == trouble_.hangsUpOn) {
        line_.breakOff();
    } else if (!logIn(message)) {
        const std::shared_ptr<Table> table = table_.lock();
        notify(lobby_.whenCommanded, message.command);
        note("says", message.command, message.data);
        if (Table::Player* player = table ? table->find(playerId_) : nullptr)
            guarded([&] { table->onCommand(*player, message.command, message.data); });
    }
}

bool GameLine::logIn(const TcpFrame& message)
{
    const json& data = message.data;
    switch (message.command) {
    case TcpFrame::Login: // data: session, room
        enter(message.command, lobby_.findSession(toText(data, 0)), toInteger(data, 1));
        return true;
    case kTeamLogin: { // data: team, player
        const std::shared_ptr<Table> team = lobby_.findTable(toInteger(data, 0));
        const bool isInMatch = team && team->hasBegun();
        enter(isInMatch ? TcpFrame::Login : message.command + 1, lobby_.findPlayer(toInteger(data, 1)),
              toInteger(data, 0));
        return true;
    }
    case kTournamentLogin: { // data: tournament, player
        Account* account = lobby_.findPlayer(toInteger(data, 1));
        const long long tournament = toInteger(data, 0);
        const int code = account ? lobby_.mayJoin(*account, tournament) : kNoSuchRoom;
        if (code == Lobby::Admitted)
            enter(message.command, account, lobby_.joinTournament(*account, tournament)->roomId);
        else
            send(message.command, {code});
        return true;
    }
    default: return false;
    }
}

void GameLine::enter(int answer, const Account* account, long long roomId)
{
    const std::shared_ptr<Table> table = account ? lobby_.findTable(roomId) : nullptr;
    Table::Player* player = table ? table->find(account->playerId) : nullptr;
    if (!player)
        return send(answer, {kNoSuchRoom});
    table_ = table;
    playerId_ = player->id();
    table->arrive(*player, shared_from_this(), answer);
}

} // namespace server
