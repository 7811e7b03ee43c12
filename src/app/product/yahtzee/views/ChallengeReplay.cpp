#include "app/product/yahtzee/views/ChallengeReplay.h"

#include "app/MyApp.h"
#include "app/product/yahtzee/model/Requests.h"
#include "app/product/yahtzee/views/match/Board.h"
#include "app/product/yahtzee/views/result/ResultLayer.h"
#include "app/utils/common/Effects.h"
#include "app/utils/models/UserData.h"
#include "app/utils/network/Http.h"
#include "app/utils/views/common/AlertView.h"
#include "app/utils/views/lobby/Settings.h"

#include <algorithm>

namespace yahtzee {

namespace {

constexpr int kOk = 200;
constexpr int kZ = 200;
// Times, in seconds
constexpr float kBetweenReplayed = 2, kBeforeReplayEnds = 3.5f;

PlayerRow readPlayer(const json& side, int seat)
{
    PlayerRow row;
    row.playerId = toInteger(side, "playerId");
    row.aid = toInteger(side, "aid");
    row.nickname = toText(side, "nickname");
    row.seat = seat;
    row.petId = int(toInteger(side, "petId"));
    row.skinId = int(toInteger(side, "skinId"));
    row.icon = toText(side, "player_icon");
    return row;
}

ChallengeReplay::Turns readTurns(const json& own, const json& other)
{
    ChallengeReplay::Turns turns;
    const std::vector<json> logs[] = {toList(fieldOf(own, "playLog")), toList(fieldOf(other, "playLog"))};
    const long long players[] = {toInteger(own, "playerId"), toInteger(other, "playerId")};
    for (size_t turn = 0; turn < std::max(logs[0].size(), logs[1].size()); ++turn)
        for (size_t side : {0, 1})
            if (turn < logs[side].size())
                turns.emplace_back(players[side], Entries::read<ScoredTurn>(logs[side][turn]));
    return turns;
}

template <class Message> void hear(GameUser& room, const Message& message)
{
    room.dataDispatch(Message::command, Entries::write(message));
}

void show(const json& reply)
{
    const bool isFirst = toInteger(fieldOf(reply, "player1"), "playerId") == app->userData->playerId;
    const json& own = fieldOf(reply, isFirst ? "player1" : "player2");
    const json& other = fieldOf(reply, isFirst ? "player2" : "player1");
    const json& challenge = fieldOf(reply, "room");
    const auto room = std::make_shared<GameUser>(app->userData->playerId, app->userData->aid, app->userData->sessionId);
    RoomInfo info;
    info.room_id = 1;
    info.ante = toInteger(challenge, "ante");
    info.state = 1;
    info.players = {readPlayer(own, 1), readPlayer(other, 2)};
    hear(*room, info);
    if (Node* scene = AppBase::getRunningScene())
        scene->add(
            std::make_unique<ChallengeReplay>(room, readTurns(own, other), toInteger(challenge, "winnerPlayerId")), kZ,
            ChallengeReplay::kTag);
}

} // namespace

void ChallengeReplay::open(long long challenge)
{
    Http::post(Requests::kGetReplay, {{"cid", challenge}}, [](const json& reply) {
        const json& result = fieldOf(reply, "responseData");
        if (result.is_null() || !app->userData)
            return;
        if (toInteger(result, "code") == kOk)
            show(result);
        else
            AlertView::toast(toText(result, "msg"));
    });
}

ChallengeReplay::ChallengeReplay(std::shared_ptr<GameUser> room, Turns turns, long long winner)
    : room_(std::move(room)), turns_(std::move(turns)), winner_(winner)
{
}

void ChallengeReplay::onEnter()
{
    board_ = add(std::make_unique<Board>(room_));
    board_->onBack = [this] { remove(); };
    board_->onSettings = [this] { Settings::open(*this); };
    board_->letWatch();
    board_->showRoom();
    playNext();
}

void ChallengeReplay::playNext()
{
    if (next_ == turns_.size())
        return end();
    delayCallBack(this, kBetweenReplayed, [this] {
        const auto& [playerId, turn] = turns_[next_++];
        play(playerId, turn);
        room_->queue.push([this](const EventQueue::Done&) { playNext(); });
    });
}

void ChallengeReplay::play(long long playerId, const ScoredTurn& turn)
{
    hear(*room_, Turn{playerId});
    if (playerId != room_->playerId)
        return hear(*room_, OtherScore{playerId, turn});
    Roll roll;
    roll.dice = turn.dice;
    roll.usedFreeRolls = 1;
    hear(*room_, roll);
    hear(*room_, OwnScore{0, turn, true});
}

void ChallengeReplay::end()
{
    const PlayerInfo* me = room_->getMyInfo();
    hear(*room_, Result{winner_, {}, me ? me->sheet.getAchievements() : std::vector<int>()});
    delayCallBack(this, turns_.empty() ? 0 : kBeforeReplayEnds, [this] {
        board_->silence();
        auto* result = add(std::make_unique<ResultLayer>(*room_));
        result->onConfirm = [this] { remove(); };
    });
}

} // namespace yahtzee
