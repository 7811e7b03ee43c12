#include "app/product/yahtzee/model/GameUser.h"

#include "app/MyApp.h"
#include "app/product/yahtzee/model/Questions.h"
#include "app/utils/models/UserData.h"

#include <algorithm>
#include <utility>

namespace yahtzee {

GameUser::GameUser(long long playerId, long long aid, const std::string& sessionId, std::shared_ptr<RoomLine> line)
    : RoomOf(playerId, aid, sessionId, std::move(line))
{
    inTurn<RoomInfo>([this](const RoomInfo& info) { takeRoom(info); });
    receive<Roll>([this](const Roll& roll) {
        const bool isLost = roll.result == Roll::Done && !areRolled(roll.dice);
        if (isLost || roll.result == Roll::OutOfStep)
            resync("no roll, result " + std::to_string(roll.result));
        else
            play<Roll>(roll, [this](const Roll& roll) { takeRoll(roll); });
    });
    inTurn<Holds>([this](const Holds& holds) { takeHolds(holds); });
    receive<OwnScore>([this](const OwnScore& score) {
        if (score.result)
            return resync("no score, result " + std::to_string(score.result));
        ++scoresToCome_;
        play<OwnScore>(score, [this](const OwnScore& score) {
            --scoresToCome_;
            if (PlayerInfo* me = getMyInfo())
                me->takeScore(score.turn);
        });
    });
    receive<Result>([this](const Result& result) { takeResult(result); });
    inTurn<Turn>([this](const Turn& turn) { takeTurn(turn); });
    inTurn<OtherScore>([this](const OtherScore& score) {
        if (PlayerInfo* player = getPlayerInfo(score.playerId))
            player->takeScore(score.turn);
    });
    atOnce<AutoPlay>([this](const AutoPlay& state) {
        if (PlayerInfo* player = getPlayerInfo(state.playerId))
            player->autoPlay = state.status;
    });
    inTurn<GameStart>([this](const GameStart&) { room_state = 1; });
    inTurn<Rejoined>([this](const Rejoined&) {
        if (getKind() != RoomKind::Friends) // the match has begun, except perhaps among friends
            room_state = 1;
        isInStep_ = true;
    });
    atOnce<Gift>();
    receive<PlayerLeft>([this](const PlayerLeft& departure) { takeDeparture(departure); });
    atOnce<SearchEnded>([this](const SearchEnded& end) {
        if (end.isCancelled)
            this->line->close(); // a line that connects again would begin a new search
    });
}

// ---- The room

void GameUser::takeRoom(const RoomInfo& info)
{
    if (!info.room_id)
        return; // an empty message
    entry_id = info.entry_id;
    room_id = info.room_id;
    hid = info.hid;
    room_wanfa = info.mode;
    room_ante = info.ante;
    room_state = std::max(room_state, info.state);
    stage = info.stage;
    creatorId = info.creatorId;
    if (info.operatorId && std::exchange(operatorId, info.operatorId) != info.operatorId) {
        forgetQuestions();
        toldHolds_.clear();
        if (PlayerInfo* player = getPlayerInfo(operatorId))
            player->startTurn();
    }
    // Players who are missing in the message stay: some servers send the room in parts.
    for (PlayerRow row : info.players) {
        const PlayerInfo* opponent = getOpponent();
        if (opponent && row.playerId != playerId && row.playerId != opponent->playerId)
            removePlayer(opponent->playerId); // there are only two seats, so the last opponent has left
        if (!getPlayerInfo(row.playerId))
            roomPlayers[row.playerId] = std::make_unique<PlayerInfo>();
        PlayerInfo& player = *getPlayerInfo(row.playerId);
        if (row.playerId == playerId) {
            isInStep_ = true;
            toldHolds_ = row.held.value_or(toldHolds_);
            if (awaits<AskHold>())
                row.held = player.held; // the message may be older than the player's latest touches
        }
        player.update(row);
    }
}

void GameUser::takeResult(const Result& end)
{
    if (result)
        return;
    result = end;
    endMatch(end);
}

/// Whether a match runs for the player. Stages and challenges begin at once; in other rooms the player may still wait.
bool GameUser::isPlaying() const
{
    const bool waits = getKind() == RoomKind::Friends || (getKind() == RoomKind::Ranked && !getOpponent());
    return room_state != 0 || !waits;
}

std::optional<TcpFrame> GameUser::getFarewell() const
{
    return getKind() == RoomKind::Ranked && !isPlaying() ? frameOf(AskSearchEnd{}) : frameOf(AskLeave{});
}

GameUser::SeatNews GameUser::readSeatNews(int command, const json& data) const
{
    const bool hasLeft =
        command == PlayerLeft::command && Entries::read<PlayerLeft>(data).playerId == PlayerLeft::kOwnPlayer;
    const bool hasCancelled = command == SearchEnded::command && SearchEnded::read(data).isCancelled;
    if (hasLeft || hasCancelled || isOwn<PlayerLeft>(command, data))
        return SeatNews::Out;
    return BaseUser::readSeatNews(command, data);
}

void GameUser::takeDeparture(PlayerLeft departure)
{
    if (departure.playerId != PlayerLeft::kOwnPlayer && departure.playerId != playerId)
        return play<PlayerLeft>(departure, [this](const PlayerLeft& departure) {
            if (room_state == 0) {
                removePlayer(departure.playerId);
                forgetQuestions(); // the match can't begin now, even if the player has asked for it
            } else if (PlayerInfo* player = getPlayerInfo(departure.playerId)) {
                player->hasLeft = true;
            }
        });
    departure.playerId = playerId;
    hasLeft = true;
    if (getKind() != RoomKind::Ranked) // in a ranked match, the line stays open for the result
        line->close();
    tell(departure);
}

void GameUser::setReconnection(bool reconnection)
{
    BaseUser::setReconnection(reconnection);
    if (reconnection) {
        isInStep_ = false;
        scoresToCome_ = 0;
        if (const PlayerInfo* opponent = getOpponent(); opponent && room_state == 0)
            removePlayer(opponent->playerId); // an opponent who is still here will be in the server's next message
    }
}

// ---- Players

PlayerInfo* GameUser::getOpponent() const
{
    for (const auto& [id, player] : roomPlayers)
        if (id != playerId)
            return getPlayerInfo(id);
    return nullptr;
}

PlayerInfo* GameUser::getLeader(int category) const
{
    PlayerInfo *me = getMyInfo(), *opponent = getOpponent();
    if (!me || !opponent)
        return nullptr;
    const int mine = me->sheet.getScore(category), theirs = opponent->sheet.getScore(category);
    if (mine == theirs || std::min(mine, theirs) == ScoreSheet::kOpen)
        return nullptr;
    return mine > theirs ? me : opponent;
}

void GameUser::removePlayer(long long id)
{
    if (id != playerId)
        roomPlayers.erase(id);
}

// ---- The turn

/// Begins a turn. The server may repeat the message while the turn runs.
void GameUser::takeTurn(const Turn& turn)
{
    PlayerInfo* player = getPlayerInfo(turn.playerId);
    const bool isNew = room_state == 0 || operatorId != turn.playerId || (player && player->hasScored);
    room_state = 1;
    operatorId = turn.playerId;
    if (!isNew)
        return;
    isInStep_ = true;
    forgetQuestions();
    toldHolds_.clear();
    if (player) {
        player->startTurn();
        player->secondsLeft = 0;
    }
}

void GameUser::takeHolds(const Holds& holds)
{
    if (holds.isValid())
        toldHolds_ = holds.held;
    if (PlayerInfo* me = getMyInfo(); me && !awaits<AskHold>())
        me->held = toldHolds_;
}

void GameUser::takeRoll(const Roll& roll)
{
    // A roll settles the earlier questions. But if the player has asked to score while the server rolled for them, the
    // server will still answer that.
    if (!awaits<AskScore>())
        forgetQuestions();
    PlayerInfo* me = getMyInfo();
    if (roll.result != Roll::Done || !me)
        return;
    me->dice = roll.dice;
    me->usedFreeRolls = roll.usedFreeRolls;
    me->boughtRolls = roll.boughtRolls;
    me->boughtInMatch = roll.boughtInMatch;
    if (app->userData && roll.diamonds >= 0) {
        ++app->userData->orders;
        app->userData->setDiamonds(roll.diamonds);
    }
}

bool GameUser::mayAct() const
{
    return isInStep_ && isMyTurn() && !scoresToCome_ && !awaits<AskRoll, AskScore>() && !isOver();
}

void GameUser::takeOver()
{
    if (getMyInfo()->autoPlay)
        ask(AskAutoPlay{false});
}

void GameUser::askRoll()
{
    if (!mayAct())
        return;
    takeOver();
    ask(AskRoll{});
}

void GameUser::toggle(int die)
{
    if (!mayAct())
        return;
    takeOver();
    getMyInfo()->toggle(die);
    ask(AskHold{die});
}

void GameUser::askScore(int category)
{
    if (!mayAct())
        return;
    takeOver();
    ask(AskScore{category});
}

} // namespace yahtzee
