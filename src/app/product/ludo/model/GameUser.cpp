#include "app/product/ludo/model/GameUser.h"

#include "app/GameIds.h"
#include "app/Platform.h"
#include "app/utils/network/TcpFrame.h"
#include "engine/base/Errors.h"

#include <algorithm>
#include <stdexcept>
#include <utility>

namespace ludo {

GameUser::GameUser(long long playerId, long long aid, const std::string& sessionId, std::shared_ptr<RoomLine> line)
    : RoomOf(playerId, aid, sessionId, std::move(line))
{
    queue.mostWaiting = 7;
    registerDataCallback(TcpFrame::Login, [this](const json& data) {
        const bool isIn = toInteger(data, 0) == 0;
        if (isIn && std::exchange(teamId, 0))
            isTeam = true; // the player has waited in a team, whose match begins now
    });
    inTurn<RoomInfo>([this](const RoomInfo& info) { takeRoom(info); });
    inTurn<GameStart>([this](const GameStart& start) { takeStart(start); });
    inTurn<UndoResult>([this](const UndoResult& result) { takeUndo(result); });
    inTurn<MovablePieces>([this](const MovablePieces& pieces) { movable = pieces; });
    inTurn<AutoPlay>([this](const AutoPlay& state) { takeAutoPlay(state); });
    inTurn<Ranks>([this](const Ranks& ranks) {
        for (const RankRow& row : ranks.rows)
            if (PlayerInfo* player = getPlayerInfo(row.playerId))
                player->ranking = row.ranking;
    });
    // The answer to AskAutoPlay ends the player's auto-play, since some servers send no AutoPlay message for it.
    registerDataCallback(AskAutoPlay::command, [this](const json&) {
        play<AutoPlay>({this->playerId, false}, [this](const AutoPlay& state) { takeAutoPlay(state); });
    });
    atOnce<Gift>();

    receive<Turn>(
        [this](const Turn& turn) { playNews<Turn>(turn, [this](const Turn& turn) { return takeTurn(turn); }); });
    receive<Roll>([this](const Roll& roll) {
        if (roll.result)
            return resync("no roll, result " + std::to_string(roll.result));
        playNews<Roll>(roll, [this](const Roll& roll) {
            if (isLate(roll.playerId))
                return false;
            takeRoll(roll);
            return true;
        });
    });
    receive<MoveResult>([this](const MoveResult& result) {
        if (result.result)
            return resync("no move, result " + std::to_string(result.result));
        playNews<MoveResult>(result, [this](const MoveResult& result) {
            const bool fits = takeMoves(result);
            if (!fits)
                resync("a move does not fit the board");
            return fits || !isReconnection; // a move that does not fit is played if resync() did nothing
        });
    });
    receive<PlayerLeft>([this](const PlayerLeft& departure) {
        if (!isOver())
            play<PlayerLeft>(departure, [this](const PlayerLeft& departure) { takeDeparture(departure); });
    });
    receive<Result>([this](const Result& result) {
        getResultData = result;
        endMatch(result);
    });
}

/// Keeps messages with the state of the turn until the server has sent the room. Rolls and moves that come before the
/// room are dropped, since the room's state already contains them.
void GameUser::dataDispatch(int command, const json& data)
{
    const auto isAmong = [command](std::initializer_list<int> commands) {
        return std::find(commands.begin(), commands.end(), command) != commands.end();
    };
    if (isRoomTold_ || !isAmong({Turn::command, MovablePieces::command, AutoPlay::command, Ranks::command,
                                 Roll::command, MoveResult::command}))
        BaseUser::dataDispatch(command, data);
    else if (!isAmong({Roll::command, MoveResult::command}))
        early_.push_back({command, data});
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
    const bool begins = std::exchange(room_state, state) == 0 && state != 0;
    if (begins)
        dispatchEvent(MATCH_BEGINS);
    dispatchEvent(GameEvent::UPDATE_ROOM_STATE);
}

std::vector<long long> GameUser::getPrizes() const
{
    return ludo::getPrizes(RoomKind(room_type), isTeam, playerCount, room_ante);
}

/// Takes in a message about the room, which may be empty or leave out players.
void GameUser::takeRoom(const RoomInfo& info)
{
    if (info.room_id)
        takeRoomInfo(info);
    isRoomTold_ |= getMyInfo() != nullptr;
    if (isRoomTold_)
        for (const TcpFrame& message : std::exchange(early_, {}))
            BaseUser::dataDispatch(message.command, message.data);
}

/// Takes in what the message says of the room. The message may be older than what has been played meanwhile, so it ends
/// neither a turn nor the match, and does not change the dice that the client knows.
void GameUser::takeRoomInfo(const RoomInfo& info)
{
    entry_id = info.entry_id;
    room_id = info.room_id;
    room_wanfa = info.room_wanfa;
    room_ante = info.ante;
    playerCount = info.playerCount;
    undoPrices = info.undoPrices;
    isTeam = info.isTeam || info.room_type == TeamUp;
    if (info.operatorId && turnState_ != TurnState::Known)
        operatorId = info.operatorId;
    if (info.room_type == PrivateRoom && std::max(room_state, info.room_state) == 0 && told_.empty())
        forgetAbsent(info.players);
    for (const PlayerRow& row : info.players)
        if (row.seat >= 1 && row.seat <= 4)
            takePlayer(row);
    reportFaults();
    setRoomType(info.room_type);
    if (room_state == 0 && info.room_state > 0)
        forgetQuestions(); // the match has begun, so nobody waits for an answer to AskStart
    setRoomState(std::max(room_state, info.room_state));
}

void GameUser::takePlayer(const PlayerRow& row)
{
    freeSeat(row.seat, row.playerId);
    hasOwnerLeft &= row.seat != 1;
    if (!getPlayerInfo(row.playerId))
        roomPlayers[row.playerId] = std::make_unique<PlayerInfo>();
    PlayerInfo& player = *getPlayerInfo(row.playerId);
    const std::vector<int> hand = player.hand;
    player.update(row);
    if (!told_.insert(row.playerId).second)
        player.hand = hand;
    else if (isReconnection && row.playerId != operatorId)
        player.hand.clear();
}

/// Removes players who have left a private room before the match, while the line was lost: no message has said so.
void GameUser::forgetAbsent(const std::vector<PlayerRow>& present)
{
    std::set<long long> absent;
    for (const auto& [id, player] : roomPlayers)
        absent.insert(id);
    for (const PlayerRow& row : present)
        absent.erase(row.playerId);
    absent.erase(playerId);
    if (!present.empty())
        for (long long id : absent)
            removePlayer(id);
}

void GameUser::removePlayer(long long id)
{
    hasOwnerLeft |= getPlayerInfo(id)->seatId == 1;
    roomPlayers.erase(id);
}

/// Reports an error for each pair whose two pieces are not on one cell. The first one since the program's start makes
/// the scene get back in step with the server.
void GameUser::reportFaults() const
{
    const Board board = getBoard();
    for (const auto& [seat, side] : board.sides)
        for (const Pieces& pair : side->pairs)
            if (const char* fault = board.getFault(seat, pair))
                reportError(std::make_exception_ptr(std::logic_error(fault)));
}

/// Removes whoever else the client has in the newcomer's seat: they have left, but no message has said so.
void GameUser::freeSeat(int seat, long long newcomer)
{
    for (auto it = roomPlayers.begin(); it != roomPlayers.end();) {
        const bool stays = it->first == newcomer || it->first == playerId || it->second->seatId != seat;
        it = stays ? std::next(it) : roomPlayers.erase(it);
    }
}

void GameUser::takeStart(const GameStart& start)
{
    if (start.state == 0) {
        playerCount = start.playerCount ? start.playerCount : int(roomPlayers.size());
        setRoomState(1);
    }
}

void GameUser::beginMatch()
{
    if (room_state != 0)
        return;
    forgetQuestions();
    setRoomState(1);
}

void GameUser::takeDeparture(const PlayerLeft& departure)
{
    PlayerInfo* player = getPlayerInfo(departure.playerId);
    const bool isMe = departure.playerId == playerId;
    if (player && !isMe && isPrivateRoom() && room_state == 0) {
        removePlayer(departure.playerId);
        forgetQuestions(); // the server may never answer AskStart, since a player was missing
    } else if (player) {
        player->isOffLine = true;
        player->offlineTime = departure.isLeft;
        if (isMe && !isOffline())
            return; // the player is leaving the match, so their pieces no longer matter
        player->returnToBase();
        player->hand.clear();
    }
}

/// When the player comes back, lets nobody act until the server has said whose turn it is.
void GameUser::setReconnection(bool reconnection)
{
    BaseUser::setReconnection(reconnection);
    if (!reconnection)
        return;
    lacksHistory_ |= logins() == 0;
    isRoomTold_ = mayRoll = keepsDice_ = false;
    turnState_ = TurnState::Missed;
    early_.clear();
    told_.clear();
    voidSixes_ = 0;
    movable = {};
    for (const auto& [id, player] : roomPlayers)
        getPlayerInfo(id)->isAutoPlay = false; // the server will say again for whom it plays
}

/// Replaces the chat by the host app's, which also contains what was said since the player came back.
void GameUser::takeHistory(const std::vector<json>& messages)
{
    if (!messages.empty())
        chatList.clear();
    for (const json& message : messages)
        insertMessageHandle(decodedJson(message));
}

// ---- The seat

GameUser::Key GameUser::getKey() const
{
    return teamId ? Key{AskForTeam::command, teamId} : BaseUser::getKey();
}

void GameUser::setKey(const Key& key)
{
    (key.login == AskForTeam::command ? teamId : room_id) = key.number;
}

json GameUser::getLogin(bool isBack) const
{
    if (teamId)
        return Entries::write(AskForTeam{teamId, playerId});
    return loginToRoom(isBack, isBack ? json{Platform::longitude, Platform::latitude} : json::array());
}

std::optional<TcpFrame> GameUser::getFarewell() const
{
    return teamId ? frameOf(AskToLeaveTeam{}) : frameOf(AskLeave{});
}

/// Whether a match runs. A waiting team is let into a room only when its match begins, even if `room_state` is still 0.
bool GameUser::isPlaying() const
{
    return !teamId && (room_state > 0 || (isTeam && !isPrivateRoom()));
}

GameUser::SeatNews GameUser::readSeatNews(int command, const json& data) const
{
    const bool isDone = toInteger(data, 0) == 0;
    if (command == TeamEntered::command)
        return isDone ? SeatNews::Told : SeatNews::Out;
    if ((command == TeamLeft::command && isDone) || isOwn<PlayerLeft>(command, data))
        return SeatNews::Out;
    return BaseUser::readSeatNews(command, data);
}

// ---- Players

std::map<int, PlayerInfo*> GameUser::getRoomPlayers() const
{
    std::map<int, PlayerInfo*> players;
    if (const PlayerInfo* me = getMyInfo())
        for (const auto& [id, player] : roomPlayers)
            players[RoadType::getViewSeat(player->seatId, me->seatId)] = getPlayerInfo(id);
    return players;
}

PlayerInfo* GameUser::getPartner(long long id) const
{
    const PlayerInfo* player = getPlayerInfo(id);
    for (const auto& [otherId, other] : roomPlayers)
        if (player && otherId != id && (other->seatId - player->seatId) % 2 == 0)
            return getPlayerInfo(otherId);
    return nullptr;
}

// ---- The turn

PlayerInfo* GameUser::getHelpedPartner(const PlayerInfo& player) const
{
    return isTeam && player.isFinish ? getPartner(player.playerId) : nullptr;
}

PlayerInfo* GameUser::getMover() const
{
    PlayerInfo* thrower = getThrower();
    PlayerInfo* partner = thrower ? getHelpedPartner(*thrower) : nullptr;
    return partner ? partner : thrower;
}

bool GameUser::isDone(const PlayerInfo& player) const
{
    const PlayerInfo* partner = isTeam ? getPartner(player.playerId) : nullptr;
    return player.ranking > 0 && !isTurnOf(player.playerId) && (!partner || partner->ranking > 0);
}

/// Takes in a turn. Returns false if this turn has already begun, since the server may announce a turn twice.
bool GameUser::takeTurn(const Turn& turn)
{
    beginMatch();
    PlayerInfo* player = getPlayerInfo(turn.playerId);
    const bool goesOn = isTurnOf(turn.playerId);
    const bool isNew = !goesOn && turnState_ != TurnState::Missed;
    const bool canRoll = turn.isCanRoll || isNew; // a new turn begins with a roll
    // True if the last roll was a six that could move nothing, and no further roll is due.
    const bool isSpent = mayRoll && !isRollDue() && movable.pieces.empty();
    turnSeconds = player ? std::exchange(player->progress_time, 0) : 0;
    if (goesOn && canRoll == mayRoll && !isSpent)
        return false;
    if (player && goesOn && !keepsDice_)
        player->hand.clear(); // the thrower has the next turn, too, since nobody else plays any more
    // What the player has asked in this turn, before the server announced it, still waits for an answer.
    if (turnState_ == TurnState::Known || turn.playerId != playerId)
        forgetQuestions();
    operatorId = turn.playerId;
    turnState_ = TurnState::Known;
    mayRoll = canRoll;
    keepsDice_ = false;
    voidSixes_ = 0;
    furtherRolls_.reset();
    for (const auto& [id, other] : roomPlayers)
        if (id != operatorId) {
            getPlayerInfo(id)->hand.clear();
            getPlayerInfo(id)->progress_time = 0;
        }
    findMovablePieces();
    return true;
}

/// Finds by the rules which pieces may move. The server's own list may follow.
void GameUser::findMovablePieces()
{
    movable = {};
    const PlayerInfo* mover = getMover();
    if (mover && !mayRoll)
        movable = {mover->playerId, getBoard().getOffer(mover->seatId, getThrower()->hand).pieces()};
}

/// Whether somebody else's roll or move comes too late: the player's turn has already begun.
bool GameUser::isLate(long long playing) const
{
    const PlayerInfo* mover = getMover();
    return isTurnOf(playerId) && mover && playing != playerId && playing != mover->playerId;
}

void GameUser::takeRoll(const Roll& roll)
{
    beginMatch();
    furtherRolls_ = roll.furtherRolls;
    mayRoll = roll.value == 6 && !roll.isThirdSix;
    const PlayerInfo* mover = getMover();
    movable = {roll.ownerId || !mover ? roll.ownerId : mover->playerId, roll.pieces};
    const int voidBefore = std::exchange(voidSixes_, 0);
    PlayerInfo* player = getPlayerInfo(roll.playerId);
    if (!player)
        return;
    std::vector<int>& hand = player->hand;
    if (roll.replacesLast) {
        hand.insert(hand.end(), size_t(voidBefore), 6);
        if (!hand.empty())
            hand.pop_back();
    }
    hand.push_back(roll.value);
    if (roll.isThirdSix) {
        const size_t held = hand.size();
        player->burnSixes();
        voidSixes_ = int(held - hand.size());
    }
}

bool GameUser::takeMoves(const MoveResult& result)
{
    const PlayerInfo* holder = getThrower();
    const bool hadDice = holder && !holder->hand.empty(); // there are no dice if the next turn came before this move
    const bool keptDice = std::exchange(keepsDice_, false);
    bool fits = true, isOld = false;
    for (const MoveRow& move : result.moves) {
        const long long throwerId = result.throwerId ? result.throwerId : move.playerId;
        isOld |= isLate(throwerId);
        if (PlayerInfo* thrower = getPlayerInfo(throwerId))
            thrower->useValue(move.value);
        fits &= takeMove(move);
    }
    if (isOld) {
        keepsDice_ = keptDice;
        return fits;
    }
    voidSixes_ = 0;
    movable = {};
    if (!result.moves.empty())
        movable = {result.moves.back().playerId, result.pieces};
    if (hadDice && holder->hand.empty()) {
        mayRoll = false;
        if (turnState_ == TurnState::Known)
            turnState_ = TurnState::Open;
    }
    return fits;
}

bool GameUser::takeMove(const MoveRow& move)
{
    PlayerInfo* player = getPlayerInfo(move.playerId);
    if (!player || move.pieces.empty())
        return true;
    if (move.step < RoadType::BASE_STEP || move.step > RoadType::MAX_STEP)
        return false;
    const int from = player->pieceSteps[size_t(move.pieces[0])];
    player->put(move.pieces, move.step);
    player->pairs.clear();
    for (const Pieces& pair : move.pairs)
        player->addPair(pair);
    player->isFinish = move.isFinish;
    player->captures = move.captures;
    for (const auto& [victim, captured] : move.captured)
        if (PlayerInfo* other = getPlayerInfo(victim))
            for (int piece : captured) {
                other->put({piece}, RoadType::BASE_STEP);
                other->removePairOf(piece);
            }
    const bool isHome = move.step == RoadType::MAX_STEP;
    keepsDice_ |= isHome || move.hasCaptured();
    if (isHome && getMode() == Quick)
        player->returnToBase();

    // Returns false if the piece has moved, but not by the value of the die. Does not check pairs, or pieces that stop
    // right after step 51.
    const int onward = from == RoadType::BASE_STEP ? RoadType::START_STEP : from + move.value;
    const int around = onward - RoadType::TRACK_LENGTH;
    return move.pieces.size() == 2 || move.value == 0 || around == 0 || move.step == from || move.step == onward ||
           move.step == around;
}

/// Returns false even if only a single pair can move, since `movable` names both of its pieces.
bool GameUser::hasNoChoice() const
{
    const PlayerInfo* mover = getMover();
    if (!mover || !isTurnOf(playerId) || awaitsAnswer() || isRollDue())
        return false;
    if (mayRoll || voidSixes_ || movable.pieces.size() != 1)
        return movable.pieces.empty();
    return getBoard().getAllMoves(mover->seatId, getThrower()->hand).size() < 2;
}

void GameUser::takeAutoPlay(const AutoPlay& state)
{
    PlayerInfo* player = getPlayerInfo(state.playerId);
    if (!player)
        return;
    const bool wasAutoPlay = std::exchange(player->isAutoPlay, state.status.value_or(player->isAutoPlay));
    if (!isTurnOf(state.playerId) || player->isAutoPlay || !wasAutoPlay)
        return;
    forgetQuestions(); // questions from before get no answer, since the server has played for the player
    findMovablePieces();
}

void GameUser::takeUndo(const UndoResult& result)
{
    PlayerInfo* me = getMyInfo();
    if (!me || result.state != UndoResult::Done)
        return;
    if (result.undos)
        me->undos = std::max(*result.undos, 0);
    else if (!hasNoUndosLeft())
        ++me->undos;
}

void GameUser::setUndosWanted(bool wanted)
{
    if (PlayerInfo* me = getMyInfo())
        me->wantsUndo = wanted;
    if (!hasNoUndosLeft())
        ask(AskForUndos{wanted});
}

bool GameUser::hasNoUndosLeft() const
{
    const PlayerInfo* me = getMyInfo();
    return me && me->undos >= int(undoPrices.size());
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
