#include "app/product/ludo/model/GameUser.h"

#include "app/GameIds.h"
#include "app/utils/network/TcpFrame.h"

#include <algorithm>

namespace ludo {

GameUser::GameUser(long long playerId, long long aid, const std::string& sessionId) : BaseUser(playerId, aid, sessionId)
{
    registerDataCallback(TcpFrame::Login, [this](const json& data) { login_state = int(toInteger(data, 0)); });
    queue.mostWaiting = 10;
    inTurn<RoomInfo>([this](const RoomInfo& info) { takeRoom(info); });
    receive<Roll>([this](const Roll& roll) { roll.result ? resync() : play(roll); });
    receive<MoveResult>([this](const MoveResult& result) {
        if (result.result)
            return resync();
        play<MoveResult>(result, [this](const MoveResult& result) {
            for (const MoveRow& move : result.msg)
                if (PlayerInfo* player = getPlayerInfo(move.playerId))
                    player->isFinish = move.isFinish;
        });
    });
    inTurn<UndoResult>();
    inTurn<MovablePieces>();
    inTurn<Turn>([this](const Turn& turn) { operatorId = turn.playerId; });
    receive<Result>([this](const Result& result) {
        getResultData = result;
        line->close();
        dispatchEvent(MATCH_OVER);
        play(result);
    });
    inTurn<AutoPlay>();
    inTurn<Ranks>([this](const Ranks& ranks) {
        for (const RankRow& row : ranks.rank_list)
            if (PlayerInfo* player = getPlayerInfo(row.playerId); player && row.isNew)
                player->ranking = row.ranking;
    });
    receive<GameStart>([this](const GameStart& start) {
        if (start.state == 0)
            play<GameStart>(start, [this](const GameStart& start) { room_renshu = start.room_renshu; });
    });
    atOnce<Gift>();
    receive<PlayerLeft>([this](const PlayerLeft& departure) {
        if (!isOver()) // the result stays
            play<PlayerLeft>(departure, [this](const PlayerLeft& departure) { takeDeparture(departure); });
    });
}

// ---- The room

void GameUser::setRoomInfo(const json& room)
{
    BaseUser::setRoomInfo(room);
    if (hasField(room, "ante"))
        room_ante = toInteger(room, "ante");
}

void GameUser::setRoomType(int type)
{
    room_type = type;
    dispatchEvent(GameEvent::EVENT_ROOM_TYPE);
}

void GameUser::setRoomState(int state)
{
    room_state = state;
    dispatchEvent(GameEvent::UPDATE_ROOM_STATE);
}

std::vector<long long> GameUser::getPrizes() const
{
    return ludo::getPrizes(RoomKind(room_type), isTeamModel, room_renshu, room_ante);
}

void GameUser::takeRoom(const RoomInfo& info)
{
    if (!info.room_id)
        return; // an empty message
    entry_id = info.entry_id;
    room_id = info.room_id;
    room_wanfa = info.room_wanfa;
    room_ante = info.ante;
    room_renshu = info.room_renshu;
    room_refresh_cost_list = info.room_refresh_cost_list;
    isTeamModel = info.isTeamModel;
    operatorId = info.operatorId;
    // Who has left a match keeps his place, and his seat shows it. Before the match, others may take it.
    if (info.room_state == 0)
        removeMissing(info.players);
    for (const PlayerRow& row : info.players) {
        if (row.seat < 1 || row.seat > 4)
            continue;
        if (!getPlayerInfo(row.playerId))
            roomPlayers[row.playerId] = std::make_unique<PlayerInfo>();
        getPlayerInfo(row.playerId)->update(row);
    }
    setRoomType(info.room_type);
    setRoomState(info.room_state);
}

void GameUser::removeMissing(const std::vector<PlayerRow>& rows)
{
    for (auto it = roomPlayers.begin(); it != roomPlayers.end();) {
        auto isHim = [&](const PlayerRow& row) { return row.playerId == it->first; };
        const bool stays = it->first == playerId || std::any_of(rows.begin(), rows.end(), isHim);
        it = stays ? std::next(it) : roomPlayers.erase(it);
    }
}

void GameUser::takeDeparture(const PlayerLeft& departure)
{
    if (PlayerInfo* player = getPlayerInfo(departure.playerId)) {
        player->isOffLine = true;
        player->offlineTime = departure.isLeft;
    }
}

void GameUser::roomClear()
{
    BaseUser::roomClear();
    queue.restart();
    roomPlayers.clear();
    room_id = operatorId = 0;
    room_type = TwoPlayers;
    login_state = room_wanfa = room_state = room_renshu = 0;
    room_refresh_cost_list.clear();
    isTeamModel = false;
    getResultData.reset();
    dataCallbackList.clear();
    viewCallbackList.clear();
}

// ---- Players

PlayerInfo* GameUser::getPlayerInfo(long long id) const
{
    return static_cast<PlayerInfo*>(BaseUser::getPlayerInfo(id)); // the room takes in no others
}

std::map<int, PlayerInfo*> GameUser::getRoomPlayers() const
{
    std::map<int, PlayerInfo*> players;
    if (const PlayerInfo* me = getMyInfo())
        for (const auto& [id, player] : roomPlayers)
            players[RoadType::getViewSeat(player->seatId, me->seatId)] = getPlayerInfo(id);
    return players;
}

PlayerInfo* GameUser::getTeamPlayer(long long id) const
{
    const PlayerInfo* player = getPlayerInfo(id);
    for (const auto& [otherId, other] : roomPlayers)
        if (player && otherId != id && (other->seatId - player->seatId) % 2 == 0)
            return getPlayerInfo(otherId);
    return nullptr;
}

void GameUser::removePlayer(long long id)
{
    if (id != playerId)
        roomPlayers.erase(id);
}

// ---- The turn

bool GameUser::isEndCost() const
{
    const PlayerInfo* me = getMyInfo();
    return me && me->refresh_count >= int(room_refresh_cost_list.size());
}

Board GameUser::getBoard() const
{
    Board board;
    board.mode = getMode();
    for (const auto& [id, player] : roomPlayers)
        board.sides[player->seatId] = getPlayerInfo(id);
    return board;
}

} // namespace ludo
