// What the scene does with the messages of the server, and with what the seats ask for.

#include "app/Platform.h"
#include "app/product/ludo/model/LudoRoomCommands.h"
#include "app/product/ludo/views/TolvaneGameScene.h"
#include "app/product/ludo/views/match/PlayerNode.h"
#include "app/product/ludo/views/match/RoomTexts.h"
#include "app/product/ludo/views/popup/PopUpLudoAlert.h"
#include "app/product/ludo/views/result/LudoResultLayer.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/KW.h"
#include "app/utils/common/Sounds.h"
#include "app/utils/event/SceneEvent.h"
#include "app/utils/models/UserData.h"
#include "app/utils/network/HttpRpcCode.h"
#include "app/utils/views/common/GuideController.h"
#include "engine/io/Preferences.h"
#include "engine/nodes/Label.h"

#include <cmath>

namespace ludo {

namespace {

constexpr int kResultZ = 101;
constexpr float kBetweenMoves = 0.2f;
constexpr int kTurnVibration = 600; // milliseconds

} // namespace

void TolvaneGameScene::registerEventDrive()
{
    const auto play = [this](auto show) {
        return [this, show](const auto& message, Done done) { (this->*show)(message, std::move(done)); };
    };
    room_->listen<RoomInfo>(*this, [this](const RoomInfo&) { showRoom(); });
    room_->listen<Roll>(*this, play(&TolvaneGameScene::showRoll));
    room_->listen<MoveResult>(*this, play(&TolvaneGameScene::showMoves));
    room_->listen<UndoResult>(*this, play(&TolvaneGameScene::showUndo));
    room_->listen<MovablePieces>(*this, [this](const MovablePieces& movable) {
        if (PlayerNode* seat = seatOf(movable.playerId))
            seat->register_request_10(movable.chesses);
    });
    room_->listen<Turn>(*this, play(&TolvaneGameScene::showTurn));
    room_->listen<Result>(*this, play(&TolvaneGameScene::showResult));
    room_->listen<AutoPlay>(*this, [this](const AutoPlay& state) {
        if (PlayerNode* seat = seatOf(state.playerId))
            seat->register_request_14(state.status);
        if (state.playerId == room_->playerId && state.status.value_or(false))
            panels_->onAutoTipHandle();
    });
    room_->listen<Ranks>(*this, play(&TolvaneGameScene::showRanks));
    room_->listen<GameStart>(*this, [this](const GameStart&) {
        room_->setRoomState(1);
        for (const Ref<PlayerNode>& seat : seats_)
            if (seat)
                seat->onIsGameStartHandle();
        onFirstLoginHandle();
    });
    room_->listen<Gift>(*this, [this](const Gift& gift) { gifts_.show(gift); });
    room_->listen<PlayerLeft>(*this, play(&TolvaneGameScene::showDeparture));
    listenToClient();
}

/// What does not belong to the match's course.
void TolvaneGameScene::listenToClient()
{
    room_->addEventListener(GameUser::MATCH_OVER, *this, [this](const Event&) {
        panels_->closeChat();
        for (const Ref<PlayerNode>& seat : seats_)
            if (seat)
                seat->stopClock();
    });
    room_->addEventListener(GameEvent::UPDATE_ROOM_STATE, *this, [this](const Event&) {
        if (room_->room_state > 0)
            KW::remove(privateRoomTip_);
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
    GameEvent::addEventListener(GameEvent::EVENT_CHANGE_LANGUAGE, *this,
                                [this](const Event&) { changLanguageHandle(); });
}

// ---- What the seats ask for

void TolvaneGameScene::ask(const PlayerNode&, int command, const json& data)
{
    room_->line->send(command, data);
}

void TolvaneGameScene::listenTo(PlayerNode& seat)
{
    const auto send = [&](const char* event, int command, const char* field = nullptr) {
        seat.addEventListener(event, *this, [=, &seat](const Event& event) {
            ask(seat, command, field ? json{event.get<long long>(field)} : json::array());
        });
    };
    send(SceneEvent::request3, LudoRoomCommands::Roll);
    send(SceneEvent::request7, LudoRoomCommands::Undo);
    send(SceneEvent::request13, LudoRoomCommands::PlayMyself, "state");
    send(SceneEvent::request15, LudoRoomCommands::WantUndo, "status");
    send(SceneEvent::ludo_done_complete, LudoRoomCommands::NoChoice, "playerId");
    send(SceneEvent::request41, LudoRoomCommands::Leave, "playerId");
    seat.addEventListener(SceneEvent::request5, *this, [this, &seat](const Event& event) {
        ask(seat, LudoRoomCommands::Move, event.get<json>("args"));
    });
    seat.addEventListener(SceneEvent::ludo_kill_enter_alert, *this, [this](const Event&) {
        KW::remove(alertExit_);
        auto* notice = add(std::make_unique<PopUpLudoAlert>("KillEnter"), 100);
        notice->setClickHandle([this](int) { KW::remove(alertExit_); });
        alertExit_ = notice;
    });
    seat.addEventListener(SceneEvent::ludo_invite_friends_alert, *this,
                          [this](const Event&) { invitations_.invite(); });
}

// ---- The room

void TolvaneGameScene::showRoom()
{
    KW::remove(network_loading);
    for (const auto& [viewSeat, player] : room_->getRoomPlayers())
        if (PlayerNode* seat = seatAt(viewSeat))
            seat->onShow(*player);
    refreshPrivateRoom();
    onFirstLoginHandle();
    panels_->setSocialBtnState(room_->roomPlayers.size() > 1);
    if (int(room_->roomPlayers.size()) >= room_->room_renshu || privateRoomTip_)
        KW::remove(ludoPopUpGameView_);
    part("containt").setVisible(true);
    changLanguageHandle();
}

/// Once it is clear who plays, everybody sees what there is to win.
void TolvaneGameScene::onFirstLoginHandle()
{
    constexpr float kPause = 0.2f;
    const bool shown = isOnline() && !waitsForStart();
    panels_->showPrizeButton(shown);
    if (shown && std::exchange(isFirst_, false))
        delayCallBack(this, kPause, [this] { panels_->announcePrizes(); });
}

/// Free seats can be offered to friends until the match begins, and are gone then.
void TolvaneGameScene::refreshPrivateRoom()
{
    if (!room_->isPrivateRoom())
        return;
    const bool waits = waitsForStart();
    for (const Ref<PlayerNode>& seat : seats_)
        if (seat && !seat->playerModel)
            waits ? seat->addInviteButton() : seat->onIsGameStartHandle();
    if (!waits)
        return KW::remove(privateRoomTip_);
    if (!privateRoomTip_) {
        privateRoomTip_ = add(std::make_unique<PrivateRoomTip>("layout/ludo/Layer_Ludo_Private_Room_Tip.csb"), 50);
        privateRoomTip_->onStart = [this] { room_->line->send(LudoRoomCommands::Start, json::array()); };
    }
    privateRoomTip_->show(waitingRoom(*room_));
}

/// Who has finished may watch the others, until he wants to leave.
void TolvaneGameScene::showDeparture(const PlayerLeft& departure, Done done)
{
    PlayerNode* seat = seatOf(departure.playerId);
    if (departure.playerId == room_->playerId) {
        if (isLeaving_ || !room_->getMyInfo() || room_->getMyInfo()->ranking <= 0)
            enterHall(departure.isLeft == 1);
        return done();
    }
    if (seat)
        seat->register_request_42();
    if (room_->isPrivateRoom() && room_->room_state == 0) {
        room_->removePlayer(departure.playerId);
        refreshPrivateRoom();
    }
    done();
}

// ---- The match

void TolvaneGameScene::showTurn(const Turn& turn, Done done)
{
    if (isOnline() && room_->room_state == 0) {
        room_->setRoomState(1);
        HttpRpcCode::updatePlayerInfo();
    }
    const PlayerNode* me = seatAt(1);
    const bool isMine = room_->isOpenOperator();
    playLudoEffect(isMine ? "sound/ludo/my_turn.mp3" : "sound/ludo/opp_turn.mp3");
    if (isMine && isOnline() && !room_->isReconnection && !me->isAutoPlay() &&
        Preferences::flag("settingvibration", true))
        Platform::vibrator(kTurnVibration);

    PlayerNode* next = seatOf(turn.playerId);
    for (const Ref<PlayerNode>& seat : seats_)
        if (seat && seat.get() != next)
            seat->clearRunning();
    if (next)
        next->updateRunning(turn.isCanRoll);
    done();
}

void TolvaneGameScene::showRoll(const Roll& roll, Done done)
{
    PlayerNode* seat = seatOf(roll.playerId);
    PlayerNode* owner = seatOf(roll.step_playerId);
    if (seat) {
        return seat->register_request_4(roll, [=] {
            seat->onProgressHandle_20();
            if (owner && !roll.chesses.empty())
                owner->register_request_10(roll.chesses);
            done();
        });
    }
    if (owner)
        owner->onRollErrorHandle();
    else if (!isOver())
        onClientErrorHandle();
    done();
}

void TolvaneGameScene::showMoves(const MoveResult& result, Done done)
{
    for (const MoveRow& move : result.msg) {
        parts_.push([=](Done done) {
            PlayerNode* seat = seatOf(move.playerId);
            if (PlayerNode* thrower = seatOf(result.throwPlayerId))
                thrower->reduceHandCards(move.step_length);
            if (!seat)
                return done();
            seat->register_request_6(move, [=] {
                if (seat->playerModel && std::exchange(seat->playerModel->kill_num, move.kill_num) != move.kill_num)
                    seat->pieces.refreshImpassable();
                done();
            });
        });
        for (const auto& [victim, captured] : move.kill_list)
            parts_.push([=, victim = victim, captured = captured](Done done) {
                PlayerNode* killer = seatOf(move.playerId);
                PlayerNode* seat = seatOf(victim);
                if (killer && seat)
                    seat->register_request_killing(*killer, captured, move.add_exp, done);
                else
                    done();
            });
        if (isOnline())
            parts_.push([=](Done done) { delayCallBack(this, kBetweenMoves, done); });
    }
    parts_.push([=](const Done&) {
        PlayerNode* seat = result.msg.empty() ? nullptr : seatOf(result.msg.back().playerId);
        if (seat && !result.chesses.empty())
            seat->register_request_10(result.chesses);
        done();
    });
}

void TolvaneGameScene::showUndo(const UndoResult& result, Done done)
{
    PlayerNode* me = seatAt(1);
    if (result.state == UndoResult::Done) {
        me->register_request_8(result.refresh_count);
        app->userData->setDiamonds(result.release_diamonds);
    } else if (result.state == UndoResult::NoDiamonds) {
        onNotEnoughDiamondsHandle(false);
    } else {
        me->oncancelPayCoinAndGold();
    }
    done();
}

void TolvaneGameScene::showRanks(const Ranks& ranks, Done done)
{
    for (const RankRow& row : ranks.rank_list) {
        if (PlayerNode* seat = seatOf(row.playerId))
            seat->register_request_18(row.ranking);
        if (PlayerInfo* player = room_->getPlayerInfo(row.playerId))
            player->ranking = row.ranking;
    }
    done();
}

void TolvaneGameScene::showResult(const Result& result, Done done)
{
    GuideController::removeGuideLayer();
    auto* view = add(std::make_unique<LudoResultLayer>(*room_, result), kResultZ);
    view->setLobbyFunc([this] { enterHall(); });
    done();
}

} // namespace ludo
