// What the scene does with the messages of the server, and with what the seats ask for.

#include "app/product/ludo/model/Questions.h"
#include "app/product/ludo/views/TolvaneGameScene.h"
#include "app/product/ludo/views/match/PlayerNode.h"
#include "app/product/ludo/views/match/RoomTexts.h"
#include "app/product/ludo/views/popup/PopUpLudoAlert.h"
#include "app/product/ludo/views/result/LudoResultLayer.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/KW.h"
#include "app/utils/common/Sounds.h"
#include "app/utils/common/Vibration.h"
#include "app/utils/models/UserData.h"
#include "app/utils/network/HttpRpcCode.h"
#include "app/utils/views/common/Pastimes.h"
#include "app/utils/views/guide/GuideController.h"
#include "engine/nodes/Label.h"

#include <cmath>

namespace ludo {

namespace {

constexpr int kPrivateRoomZ = 50, kResultZ = 101;
constexpr float kBetweenMoves = 0.2f;

} // namespace

void TolvaneGameScene::listenToRoom()
{
    room_->listen<RoomInfo>(*this, [this](const RoomInfo&) { showRoom(); });
    room_->listen<Turn>(*this, [this](const Turn& turn) { showTurn(turn); });
    room_->listen<Roll>(*this, [this](const Roll& roll, Done done) { showRoll(roll, std::move(done)); });
    room_->listen<UndoResult>(*this, [this](const UndoResult& result) { showUndo(result); });
    room_->listen<MovablePieces>(*this, [this](const MovablePieces&) { offerPieces(); });
    room_->listen<MoveResult>(*this,
                              [this](const MoveResult& result, Done done) { showMoves(result, std::move(done)); });
    room_->listen<Ranks>(*this, [this](const Ranks& ranks) {
        for (const RankRow& row : ranks.rows)
            if (PlayerNode* seat = seatOf(row.playerId))
                seat->awardPlace(row.ranking);
        for (const Ref<PlayerNode>& seat : seats_)
            if (seat)
                seat->refresh(); // whether a player still rolls also depends on the partner's rank
    });
    room_->listen<AutoPlay>(*this, [this](const AutoPlay& state) {
        if (PlayerNode* seat = seatOf(state.playerId))
            seat->showAutoPlay();
        offerPieces();
        if (state.playerId == room_->playerId && state.status.value_or(false))
            panels_->explainAutoPlay();
    });
    room_->listen<GameStart>(*this, [this](const GameStart&) { refreshPrivateRoom(); });
    room_->listen<Gift>(*this, [this](const Gift& gift) { gifts_.show(gift); });
    room_->listen<PlayerLeft>(*this, [this](const PlayerLeft& departure) { showDeparture(departure); });
    room_->listen<Result>(*this, [this](const Result& result) { showResult(result); });
    listenToClient();
}

void TolvaneGameScene::listenToClient()
{
    room_->addEventListener(GameUser::MATCH_BEGINS, *this, [](const Event&) { HttpRpcCode::updatePlayerInfo(); });
    room_->addEventListener(GameUser::MATCH_OVER, *this, [this](const Event&) {
        panels_->closeChat();
        for (const Ref<PlayerNode>& seat : seats_)
            if (seat)
                seat->stopClock();
    });
    room_->addEventListener(GameEvent::UPDATE_ROOM_STATE, *this, [this](const Event&) {
        if (room_->room_state == 0)
            return;
        refreshPrivateRoom();
        offerPrizes();
    });
    GameEvent::addEventListener(GameEvent::register_request_(100), *this, [this](const Event& event) {
        const long milliseconds = std::lround(event.get<double>("tick_time") * 1000);
        dynamic_cast<Label&>(part("ttf_tick_time")).setText(std::to_string(milliseconds) + "ms");
    });
    GameEvent::addEventListener(GameEvent::EVENT_SET_RECIVE_MESSAGE, *this, [this](const Event& event) {
        const ChatMessage message = event.get<ChatMessage>("data");
        if (PlayerNode* seat = seatOf(message.playerId))
            seat->setMessage(message);
    });
    GameEvent::addEventListener(GameEvent::EVENT_UPDATE_DIAMONDS, *this, [this](const Event&) { updateDiamond(); });
    GameEvent::addEventListener(GameEvent::EVENT_CHANGE_LANGUAGE, *this, [this](const Event&) { changeLanguage(); });
}

// ---- For the seats

void TolvaneGameScene::offerPieces()
{
    if (!room_->movable.pieces.empty())
        KW::remove(ludoPopUpGameView_);
    for (const Ref<PlayerNode>& seat : seats_)
        if (seat)
            seat->offerPieces();
}

void TolvaneGameScene::explainBarrier()
{
    PopUpLudoAlert::ask(*this, alertExit_, "KillEnter");
}

void TolvaneGameScene::inviteFriends()
{
    if (room_->room_state == 0)
        invitations_.invite();
}

// ---- The room

void TolvaneGameScene::showRoom()
{
    KW::remove(network_loading);
    const std::map<int, PlayerInfo*> players = room_->getRoomPlayers();
    for (int viewSeat = 1; viewSeat <= 4; ++viewSeat)
        if (PlayerNode* seat = seatAt(viewSeat); seat && !players.count(viewSeat))
            seat->playerModel = nullptr;
    if (const PlayerInfo* me = room_->getMyInfo())
        for (int viewSeat = 1; viewSeat <= 4; ++viewSeat)
            if (PlayerNode* seat = seatAt(viewSeat))
                seat->showColour(RoadType::getSeat(viewSeat, me->seatId));
    for (const auto& [viewSeat, player] : players)
        if (PlayerNode* seat = seatAt(viewSeat))
            seat->show(*player);
    refreshPrivateRoom();
    offerPrizes();
    panels_->allowTalk(room_->roomPlayers.size() > 1);
    if (int(room_->roomPlayers.size()) >= room_->playerCount || privateRoomTip_)
        KW::remove(ludoPopUpGameView_);
    showBoard();
}

/// The first time, the board drops onto the stage, unless the player comes back to a match.
void TolvaneGameScene::showBoard()
{
    Node& board = part("containt");
    if (board.visible())
        return;
    board.setVisible(true);
    if (room_->isReconnection)
        return;
    constexpr float kFall = 0.17f;
    constexpr Vec2 kHeight{0, 300}, kSink{0, -8};
    board.setPosition(board.position() + kHeight);
    board.setOpacity(0);
    board.run(fadeIn(kFall / 2));
    board.run(sequence(ease(Ease::QuadIn, moveBy(kFall, -kHeight)),
                       call([] { playLudoEffect("sound/ludo/board_land.mp3"); }), moveBy(0.03f, kSink),
                       moveBy(0.05f, -kSink)));
    part("grid_cont").run(sequence(wait(kFall), jumpBy(0.16f, {}, 14)));
}

void TolvaneGameScene::offerPrizes()
{
    constexpr float kPause = 0.2f;
    const bool shown = isOnline() && !waitsForStart();
    panels_->showPrizeButton(shown);
    if (shown && std::exchange(mustShowPrizes_, false))
        delayCallBack(this, kPause, [this] { panels_->announcePrizes(); });
}

void TolvaneGameScene::refreshPrivateRoom()
{
    if (!room_->isPrivateRoom())
        return;
    const bool waits = waitsForStart();
    for (const Ref<PlayerNode>& seat : seats_)
        if (seat && !seat->playerModel)
            waits ? seat->showInvitation() : seat->removeInvitation();
    if (!waits)
        return KW::remove(privateRoomTip_);
    if (!privateRoomTip_) {
        privateRoomTip_ =
            add(std::make_unique<PrivateRoomTip>("layout/ludo/Layer_Ludo_Private_Room_Tip.csb"), kPrivateRoomZ);
        privateRoomTip_->onStart = [this] { room_->ask(AskStart{}); };
    }
    privateRoomTip_->show(waitingRoom(*room_));
}

bool TolvaneGameScene::isWatching() const
{
    return !isLeaving() && room_->getMyInfo() && room_->getMyInfo()->ranking > 0;
}

void TolvaneGameScene::showDeparture(const PlayerLeft& departure)
{
    if (departure.playerId == room_->playerId) {
        if (!isWatching())
            goOut(departure.isLeft == 1);
        return;
    }
    refreshPrivateRoom();
    PlayerNode* seat = seatOf(departure.playerId);
    if (!seat)
        return;
    if (!room_->isPrivateRoom())
        playLudoEffect("sound/ludo/huythoat.mp3");
    seat->showLeft();
}

// ---- The match

void TolvaneGameScene::showTurn(const Turn& turn)
{
    KW::remove(ludoPopUpGameView_); // still covers the board if the match begins before the room is full
    PlayerNode* next = seatOf(turn.playerId);
    const bool isMine = room_->isThrower();
    playLudoEffect(isMine ? "sound/ludo/my_turn.mp3" : "sound/ludo/opp_turn.mp3");
    if (isMine && isOnline() && !room_->isReconnection && next && !next->isAutoPlay()) {
        vibrate();
        panels_->closeChatSoon();
    }

    for (const Ref<PlayerNode>& seat : seats_)
        if (seat && seat.get() != next)
            seat->endTurn();
    if (next)
        next->beginTurn();
}

void TolvaneGameScene::showRoll(const Roll& roll, Done done)
{
    PlayerNode* seat = seatOf(roll.playerId);
    if (!seat)
        return seatOf(roll.ownerId) ? done() : room_->resync("somebody unknown has rolled");
    seat->playRoll(roll, [=] {
        seat->startClock();
        offerPieces();
        done();
    });
}

void TolvaneGameScene::showMoves(const MoveResult& result, Done done)
{
    for (const MoveRow& move : result.moves) {
        parts_.push([=](Done done) {
            PlayerNode* seat = seatOf(move.playerId);
            if (PlayerNode* thrower = result.throwerId ? seatOf(result.throwerId) : seat)
                thrower->showUsedDice();
            if (!seat)
                return done();
            seat->playMove(move, [=] {
                seat->pieces.refreshImpassable();
                if (move.isFinish)
                    seat->comeHome();
                done();
            });
        });
        for (const auto& [victim, captured] : move.captured)
            parts_.push([=, victim = victim, captured = captured](Done done) {
                PlayerNode* killer = seatOf(move.playerId);
                PlayerNode* seat = seatOf(victim);
                if (killer && seat)
                    seat->playCapture(*killer, captured, move.exp, done);
                else
                    done();
            });
        if (isOnline())
            parts_.push([=](Done done) { delayCallBack(this, kBetweenMoves, done); });
    }
    parts_.push([=](const Done&) {
        offerPieces();
        done();
    });
}

void TolvaneGameScene::showUndo(const UndoResult& result)
{
    PlayerNode* me = seatAt(1);
    me->refresh();
    if (result.state == UndoResult::Done) {
        ++app->userData->orders;
        return result.diamonds ? app->userData->setDiamonds(*result.diamonds) : HttpRpcCode::updatePlayerInfo();
    }
    offerPieces(); // the undo was refused, so the roll counts
    me->settleRoll();
    if (result.state == UndoResult::NoDiamonds) {
        onNotEnoughDiamondsHandle(false);
        HttpRpcCode::updatePlayerInfo(); // the match still shows more diamonds than the player has
    }
}

void TolvaneGameScene::showResult(const Result& result)
{
    GuideController::removeGuideLayer();
    if (isOnline())
        HttpRpcCode::updatePlayerInfo();
    auto* view = add(std::make_unique<LudoResultLayer>(*room_, result), kResultZ);
    view->onLobby = [this] { enterHall(); };
    catchLateFinger(*this); // LOBBY appears where the buttons of the match were
}

} // namespace ludo
