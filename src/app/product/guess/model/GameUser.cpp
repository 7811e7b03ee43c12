#include "app/product/guess/model/GameUser.h"

#include "app/Globals.h"
#include "app/MyApp.h"
#include "app/utils/common/TextTools.h"
#include "app/utils/models/UserData.h"
#include "app/utils/network/HttpRpcCode.h"
#include "engine/scene/Stage.h"

#include <algorithm>

namespace guess {

namespace {

std::string inOneLine(const std::string& text)
{
    std::string line;
    for (const std::string& word : strSplit(text, " "))
        line += (line.empty() ? "" : "\u00a0") + word;
    return line;
}

} // namespace

GameUser::GameUser(long long playerId, long long aid, const std::string& sessionId, std::shared_ptr<RoomLine> line)
    : RoomOf(playerId, aid, sessionId, std::move(line))
{
    inTurn<RoomInfo>([this](const RoomInfo& info) { takeInfo(info); });
    inTurn<Readiness>([this](const Readiness& readiness) {
        PlayerInfo* player = getPlayerInfo(readiness.playerId);
        if (!player || readiness.result)
            return;
        player->cancel_ready_num = readiness.cancel_ready_num;
        player->left_game_ready = readiness.left_game_ready;
        player->setReady(readiness.isReady == 1);
    });
    inTurn<SeatAnswer>([this](const SeatAnswer& answer) {
        if (PlayerInfo* me = getSeatedMe(); me && answer.result == SeatAnswer::Seated)
            me->left_game_ready = answer.left_game_ready;
    });
    inTurn<Begin>([this](const Begin& begin) {
        if (begin.state != Begin::Now || std::exchange(room_state, 1))
            return;
        for (const auto& [id, player] : roomPlayers)
            getPlayerInfo(id)->sum_score = 0;
    });
    inTurn<Drawer>([this](const Drawer& drawer) { takeDrawer(drawer.value); });
    inTurn<WordOffer>([this](const WordOffer& told) {
        if (told.gold)
            app->userData->setGold(*told.gold);
        const bool isSame = told.words == offer.words && told.refresh_num == offer.refresh_num;
        if (told.result || !isSame)
            forgetQuestions(); // a new offer or a refusal ends the wait for other words
        if (told.result)
            return;
        offer = told;
        if (PlayerInfo* me = getSeatedMe())
            me->refresh_num = told.refresh_num;
    });
    inTurn<StageChange>([this](const StageChange& change) { takeStage(change); });
    inTurn<Replay>([this](const Replay& replay) { takeReplay(replay); });
    inTurn<MovedToAudience>();
    inTurn<Answer>([this](const Answer& answer) { takeAnswer(answer); });
    inTurn<Hints>([this](const Hints& hints) { takeHints(hints); });
    inTurn<Ranking>();
    inTurn<Restart>([this](const Restart&) { reset(); });
    inTurn<PersonLeft>([this](const PersonLeft& left) {
        removePlayer(left.playerId);
        viewerInfo.erase(left.playerId);
        greeted_.erase(left.playerId);
        away_.erase(left.playerId);
    });
    atOnce<JudgeLine>([this](const JudgeLine& line) { takeJudgeLine(line); });
    atOnce<GoldLeft>([](const GoldLeft& left) {
        app->userData->setGold(left.gold);
        if (app->userData->orders)
            HttpRpcCode::updatePlayerInfo(); // the game server may not know of a purchase yet
    });

    inTurn<Strokes>([this](const Strokes& strokes) {
        if (!isDrawer())
            picture.take(strokes.records);
    });
    inTurn<Undone>([this](const Undone&) { picture.undo(); });
    inTurn<Redone>([this](const Redone&) { picture.redo(); });
    inTurn<History>([this](const History& history) { takeHistory(history.operations); });
}

long long GameUser::getMyGold() const
{
    return std::max(0LL, app->userData->getGold() - kReserve);
}

void GameUser::setReconnection(bool reconnection)
{
    BaseUser::setReconnection(reconnection);
    if (!reconnection)
        return;
    mustCompare_ = true;
    away_ = {playerId}; // forgets the others who were away, since they may be back by now
    replaying_ = false;
    history_.reset();
}

// ---- The room

void GameUser::takeInfo(const RoomInfo& info)
{
    if (!info.room_id)
        return; // an empty message says nothing about the room
    const Absence missed = isReconnection ? absenceUntil(info, *this) : Absence();
    const bool isSameGame = room_state == info.room_state && !missed.hasGameEnded;
    const bool goesOn = isSameGame && isSameTurn(info);
    const bool isSameStage = goesOn && isShown(info.operatorState);
    if (!goesOn)
        startTurn();
    if (!isSameGame)
        haveDrawn_.clear();
    if (isReconnection)
        absence_ = missed;
    takeRoom(info);
    if (roomPlayers.empty())
        for (const PlayerRow& row : info.players)
            if (row.playerId != newPlayerId_)
                greeted_.insert(row.playerId); // these people were here before the player
    isComeback = newPlayerId_ && !greeted_.insert(newPlayerId_).second;
    if (!away_.erase(newPlayerId_) && isComeback)
        newPlayerId_ = 0; // no newcomer: the server repeats the id of somebody who has been here all the time
    away_.erase(playerId);
    takeSeats<PlayerInfo>(info.players);
    takeViewers<PlayerInfo>(info.viewers);
    rightPlayerList = info.rightPlayerList;
    noteDrawing();
    dispatchEvent(SEATS_CHANGED);
    if (!replaying_ && !isSameStage)
        showStage();
}

bool GameUser::isSameTurn(const RoomInfo& info) const
{
    return operatorId == info.operatorId && operatorState <= info.operatorState;
}

void GameUser::takeJudgeLine(const JudgeLine& line)
{
    if (line.code == kAnswerLine)
        answer = line.text(0);
    if (line.code != kAwayLine && line.code != kBackLine)
        return;
    greeted_.insert(line.id(0));
    if (line.code == kAwayLine)
        away_.insert(line.id(0));
    else
        away_.erase(line.id(0));
}

void GameUser::reset()
{
    PartyRoom::reset();
    haveDrawn_.clear();
    shownStage_ = operatorState;
    history_.reset();
    startTurn();
}

bool GameUser::sitDown(int seat)
{
    constexpr double kPauses[] = {1, 5, 10}; // seconds
    const double now = Stage::get().time();
    if (now < mayAskAgain_)
        return false;
    mayAskAgain_ = now + kPauses[std::min(asked_++, 2)];
    ask(SitDown{seat});
    return true;
}

// ---- The turn

void GameUser::startTurn()
{
    pencil.reset();
    if (history_) { // the server has sent the turn's picture before the turn's state
        picture.replace(*history_);
    } else {
        hints_.clear();
        answer = "";
    }
    rightPlayerList.clear();
    word_ = "";
    mustCompare_ = isWordForeign_ = false;
}

void GameUser::takeDrawer(long long id)
{
    missedBy = 0;
    const bool isOver = isShown(int(Phase::Showing));
    if (id == operatorId && !isOver)
        return;
    const bool isChoosing = getPhase() == Phase::Choosing;
    if (isChoosing && !hasDrawn(operatorId))
        missedBy = operatorId;
    if (missedBy == playerId)
        offer = {};
    history_.reset();
    startTurn();
    shownStage_.reset();
    if (haveDrawn_.count(id))
        haveDrawn_.clear(); // another game has begun: within one, nobody draws twice
    operatorId = id;
    if (PlayerInfo* drawer = getDrawer())
        drawer->cur_score = drawer->left_game_ready = 0;
    if (isChoosing && !isReconnection)
        dispatchEvent(STAGE_CHANGED); // the scene may already show the choice of words, but with the last drawer
}

void GameUser::takeStage(const StageChange& change)
{
    const bool isSame = isShown(change.stage);
    replaying_ = false;
    operatorState = change.stage;
    operatorStageLeftTime = change.seconds;
    operatorStageSumTime = isSame ? std::max(operatorStageSumTime, change.seconds) : change.seconds;
    noteDrawing();
    if (!isSame)
        showStage();
}

void GameUser::noteDrawing()
{
    if (getPhase() >= Phase::Drawing)
        haveDrawn_.insert(operatorId);
}

bool GameUser::isShown(int stage) const
{
    return shownStage_ == stage && !isReconnection;
}

/// Notes that the server begins (0) or ends its replay of what the player has missed. The player sees only the outcome.
void GameUser::takeReplay(const Replay& replay)
{
    if (replay.value == 0) {
        replaying_ = isReconnection = true;
        history_.reset();
        return;
    }
    if (replaying_ && !history_)
        takeHistory(json::array());
    replaying_ = false;
    if (isReconnection)
        showStage();
}

void GameUser::showStage()
{
    history_.reset();
    forgetQuestions();
    shownStage_ = operatorState;
    if (getPhase() != Phase::Choosing)
        offer = {};
    dispatchEvent(STAGE_CHANGED);
    setReconnection(false);
}

void GameUser::takeAnswer(const Answer& answer)
{
    PlayerInfo* player = getPlayerInfo(answer.playerId);
    if (!player)
        return; // whoever only looks on gets no points
    player->cur_score = answer.cur_score;
    player->sum_score = answer.sum_score;
    if (answer.playerId == operatorId)
        return; // the drawer gets points for the picture even while away, so they need not be back
    away_.erase(answer.playerId);
    if (answer.isRight == 1 && !hasGuessed(answer.playerId))
        rightPlayerList.push_back(answer.playerId);
}

bool GameUser::hasGuessed(long long id) const
{
    return std::find(rightPlayerList.begin(), rightPlayerList.end(), id) != rightPlayerList.end();
}

bool GameUser::knowsPoints() const
{
    return room_state || std::any_of(roomPlayers.begin(), roomPlayers.end(),
                                     [this](const auto& player) { return getPlayerInfo(player.first)->sum_score > 0; });
}

Guessers GameUser::getGuessers() const
{
    const auto right = std::count_if(roomPlayers.begin(), roomPlayers.end(), [this](const auto& player) {
        return player.first != operatorId && hasGuessed(player.first);
    });
    return guessersOf(int(right), int(roomPlayers.size()) - isSeated(operatorId));
}

void GameUser::chooseWord(const Word& word)
{
    if (!mayChoose())
        return;
    word_ = word.text;
    ask(ChooseWord{word.id});
}

void GameUser::changeLanguage()
{
    isWordForeign_ = hasWord();
    ask(ChangeLanguage{LANGUAGE});
}

void GameUser::takeHints(const Hints& hints)
{
    if (!hints.hints.empty() && std::exchange(isWordForeign_, false))
        word_ = "";
    if (hints.isNew)
        hints_.clear();
    if (hints.hints.size() != 1 || isReconnection)
        hints_ = hints.hints;
    else if (std::find(hints_.begin(), hints_.end(), hints.hints[0]) == hints_.end())
        hints_.push_back(hints.hints[0]);
}

std::string GameUser::getHint() const
{
    if (isDrawer() && !word_.empty())
        return word_;
    if (hints_.empty() || hints_.size() > 2)
        return "";
    return hints_.size() == 1 ? hints_[0] : hints_[0] + " " + inOneLine(hints_[1]);
}

// ---- The picture

void GameUser::takeHistory(const json& operations)
{
    const Picture& told = history_.emplace(Picture::read(operations));
    const bool isBack = std::exchange(mustCompare_, false) || picture.operations().empty();
    if (isDrawer() && isBack) // a drawer who has not been away has the right picture already
        pencil.catchUp(told);
    else if (!isDrawer() && !(told == picture))
        picture.replace(told);
}

void GameUser::sendStrokes()
{
    if (!isDrawer() || isReconnection || !line->isConnected() || !pencil.hasNews())
        return;
    line->send(Draw::command, pencil.takeNews(), RoomLine::Drop, RoomLine::AtOnce);
}

void GameUser::undo()
{
    if (picture.undoable() > 0)
        change<Undo>(Picture::Change::Undo);
}

void GameUser::redo()
{
    if (picture.redoable() > 0)
        change<Redo>(Picture::Change::Redo);
}

template <class Question> void GameUser::change(Picture::Change change)
{
    if (!isDrawer() || isReconnection || !line->isConnected())
        return;
    pencil.lift();
    sendStrokes();
    ask(Question());
    picture.await(change);
}

} // namespace guess
