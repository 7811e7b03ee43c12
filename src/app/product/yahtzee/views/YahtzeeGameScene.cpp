#include "app/product/yahtzee/views/YahtzeeGameScene.h"

#include "app/Call.h"
#include "app/Globals.h"
#include "app/Platform.h"
#include "app/product/yahtzee/common/YahtzeeEntries.h"
#include "app/product/yahtzee/config/YahtzeeConfigHelp.h"
#include "app/product/yahtzee/model/Account.h"
#include "app/product/yahtzee/model/Questions.h"
#include "app/product/yahtzee/views/TutorialScene.h"
#include "app/product/yahtzee/views/common/PetAnimation.h"
#include "app/product/yahtzee/views/common/YahtzeeAnimation.h"
#include "app/product/yahtzee/views/match/Board.h"
#include "app/product/yahtzee/views/match/RoomTexts.h"
#include "app/product/yahtzee/views/match/Seat.h"
#include "app/product/yahtzee/views/panel/FaceOff.h"
#include "app/product/yahtzee/views/result/ResultLayer.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/Formats.h"
#include "app/utils/common/KW.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/models/UserData.h"
#include "app/utils/network/HttpRpcCode.h"
#include "app/utils/views/chat/ChatPanel.h"
#include "app/utils/views/common/AlertView.h"
#include "app/utils/views/common/Pastimes.h"
#include "app/utils/views/lobby/Profile.h"
#include "app/utils/views/lobby/Settings.h"
#include "app/utils/views/lobby/Store.h"
#include "engine/nodes/Sheets.h"

namespace yahtzee {

namespace {

enum { kFaceOffZ = 50, kChatZ = 90, kPopUpZ = 100, kResultZ };
/// The drawing order of the waiting view: above the board, but below the board's menu.
constexpr int kWaitingZ = 15;

constexpr float kPresentWidth = 560, kStakeTitleWidth = 108, kStakeWidth = 46;

// Times, in seconds
constexpr float kBeforeResult = 3.5f, kBeforeChallengeResult = 1;
constexpr float kResultTime = 0.3f, kRankedResultTime = 5; // in which a result may still come

/// The pictures that show only later. They are read while the match begins, so that no frame has to wait for them.
constexpr const char* kLaterSheets = "yahtzee_sd/heroes yahtzee_sd/chat common/com_chat common/gift yahtzee_sd/effects "
                                     "yahtzee_sd/yahtzee_icon yahtzee_sd/yahtzee_award yahtzee_sd/yahtzee_pet_icon "
                                     "yahtzee_sd/result yahtzee_sd/yahtzee_language/*/banners "
                                     "yahtzee_sd/yahtzee_language/*/titles";

/// Whether the account already includes how this stage has ended: it has been won, or is locked for a while.
bool isBooked(int stage)
{
    const MyPveInfo& progress = app->userData->of<Account>().progress;
    const PveStage* played = YahtzeeConfigHelp::getPveRealmInfoById(stage);
    const auto realm = played ? progress.find(played->pveId) : progress.end();
    return realm != progress.end() && (realm->second.currentId != stage || realm->second.lockedTime > SERVERTIME);
}

} // namespace

YahtzeeGameScene::YahtzeeGameScene(const GameEntryArgs& args)
    : MatchOf(args, "YahtzeeGameScene"), invitations_(*this, *room_, [room = room_] { return invitationTo(*room); })
{
}

// ---- Entering and leaving

void YahtzeeGameScene::onEnter()
{
    Sheets::readAhead(kLaterSheets);
    setUpBoard();
    listenToRoom();
    joinRoom();
    if (args_.isLogin)
        room_->takeOver();
    introduce();
    invitations_.challenge();
}

void YahtzeeGameScene::setUpBoard()
{
    board_ = add(std::make_unique<Board>(room_));
    board_->onBack = [this] { onBack(); };
    board_->onRoll = [this] {
        Call::endBattle();
        room_->askRoll();
    };
    board_->onHold = [this](int die) { room_->toggle(die); };
    board_->onScore = [this](int category) { room_->askScore(category); };
    board_->onSeatTouched = [this](const Seat& seat) { onSeatTouched(seat); };
    board_->onAutoPlayEnded = [this] { room_->ask(AskAutoPlay{false}); };
    board_->onSettings = [this] { onMenuItemClick("settings"); };
    board_->onStore = [this] { onChargeClickHandle(); };
    addClickEventListener(&board_->part("btn_chat"), [this] { openChat(); });
}

void YahtzeeGameScene::listenToRoom()
{
    room_->listen<RoomInfo>(*this, [this](const RoomInfo&) {
        refreshWaiting();
        introduce();
    });
    room_->listen<Turn>(*this, [this](const Turn&) { showTurn(); });
    room_->listen<GameStart>(*this, [this](const GameStart&) {
        Call::endBattle();
        refreshWaiting();
    });
    room_->listen<PlayerLeft>(*this, [this](const PlayerLeft& departure) { showDeparture(departure); });
    room_->listen<SearchEnded>(*this, [this](const SearchEnded& end) {
        if (end.isCancelled)
            enterHall();
    });
    room_->listen<Gift>(*this, [this](const Gift& gift) { gifts_.show(gift); });
    room_->listen<Result>(*this, [this](const Result&) {
        const float pause = room_->getKind() == RoomKind::Challenge ? kBeforeChallengeResult : kBeforeResult;
        delayCallBack(this, isLeaving() ? 0 : pause, [this] { showResult(); });
    });
    GameEvent::addEventListener(GameEvent::EVENT_SET_RECIVE_MESSAGE, *this, [this](const Event& event) {
        const auto message = event.get<ChatMessage>("data");
        if (Seat* seat = board_->seatOf(message.playerId))
            seat->say(message);
    });
    GameEvent::addEventListener(GameEvent::EVENT_CHANGE_LANGUAGE, *this, [this](const Event&) { refreshWaiting(); });
}

void YahtzeeGameScene::showRoom()
{
    board_->showRoom();
    refreshWaiting();
}

void YahtzeeGameScene::halt()
{
    board_->stop();
}

/// Notes in the account what the player has just played, with which the hall opens. After a stage of the campaign, the
/// hall shows that stage's realm, and first reads the account again, unless the account already includes the result.
void YahtzeeGameScene::tellHall(GameEntryArgs& args)
{
    const bool isStage = room_->getKind() == RoomKind::Stage;
    auto& account = app->userData->of<Account>();
    account.lastHall = room_->hid;
    if (isStage)
        account.lastStage = room_->stage;
    args.isUpdate = isStage && !isBooked(room_->stage);
}

RoomEntry::Refusal YahtzeeGameScene::refusalBack() const
{
    constexpr int kRoomIsGone = 9;
    RoomEntry::Refusal refusal = MatchScene::refusalBack();
    if (room_->getKind() != RoomKind::Friends || room_->room_state)
        refusal.texts[kRoomIsGone] = "YA_ROOM_OVER";
    return refusal;
}

// ---- Before the match

void YahtzeeGameScene::introduce()
{
    const bool isDue = room_->getKind() != RoomKind::Friends && room_->room_state == 0 && !room_->isReconnection;
    if (isDue && room_->getOpponent() && !std::exchange(hasMet_, true))
        add(std::make_unique<FaceOff>(*room_, *board_), kFaceOffZ);
}

void YahtzeeGameScene::refreshWaiting()
{
    allowClick(board_->part("btn_chat"), room_->getOpponent() && !room_->result);
    gifts_.refresh();
    const bool waits = room_->getKind() == RoomKind::Friends && room_->room_state == 0;
    board_->part("mask_bg").setVisible(waits);
    if (!waits)
        return KW::remove(waiting_);
    if (!waiting_) {
        waiting_ = board_->part("mask_bg").parent()->add(
            std::make_unique<PrivateRoomTip>("layout/yahtzee/Node_Yahtzee_Friends_Game_Wait.csb"), kWaitingZ);
        GlobalAutoSize(waiting_->find("tip_bg"));
        waiting_->onInvite = [this] { invitations_.invite(); };
        waiting_->onStart = [this] { room_->ask(AskStart{}); };
    }
    const PrivateRoomTip::Room shown = waitingRoom(*room_);
    waiting_->show(shown);
    showText(*waiting_, "text_opponent", presentText(*room_), kPresentWidth);
    showText(*waiting_, "fee_ttf", YahtzeeConfigHelp::getTip("YA_PVE_TICKET"), kStakeTitleWidth);
    showText(*waiting_, "fee_num", NumberFormatInternational(double(room_->getAnte())), kStakeWidth);
    showClock(!shown.message.empty());
}

void YahtzeeGameScene::showClock(bool shown)
{
    constexpr float kFromText = 270;
    const Node& text = *waiting_->find("text_msg");
    if (!shown)
        return KW::remove(clock_);
    if (!clock_)
        clock_ = text.parent()->add(YahtzeeAnimation::pveAlarmClockAnimation());
    clock_->setPosition(text.position() + Vec2{UserData::isArLanguage() ? kFromText : -kFromText, 0});
}

// ---- The match

void YahtzeeGameScene::showTurn()
{
    const PlayerInfo* me = room_->getMyInfo();
    const bool isNew = room_->isMyTurn() && me && !me->usedFreeRolls; // false when the message comes again mid-turn
    if (isNew && isLive(room_->getKind()) && !me->autoPlay)
        closePastimes(*this);
    if (std::exchange(hasBegun_, true))
        return;
    refreshWaiting();
    HttpRpcCode::updatePlayerInfo(); // reads the player's gold again, since the match may have cost some
}

void YahtzeeGameScene::showDeparture(const PlayerLeft& departure)
{
    refreshWaiting();
    if (departure.playerId != room_->playerId)
        return;
    // Leaves time for the result, which in a ranked match may come seconds after the player has left.
    const float soon = room_->room_state == 0 ? 0 : kResultTime;
    delayCallBack(this, room_->getKind() == RoomKind::Ranked ? kRankedResultTime : soon, [this] {
        if (!room_->result)
            enterHall();
    });
}

void YahtzeeGameScene::showResult()
{
    KW::remove(chat_);
    board_->silence();
    board_->stop();
    board_->part("btn_chat").isClickable = false;
    result_ = add(std::make_unique<ResultLayer>(*room_), kResultZ);
    result_->onConfirm = [this] {
        Call::endBattle();
        enterHall();
    };
}

// ---- What the player does besides playing

void YahtzeeGameScene::onBack()
{
    KW::remove(question_);
    Call::endBattle();
    if (room_->getKind() == RoomKind::Friends && !room_->isPlaying())
        return leave(Leave);
    const auto tip = [](const char* key) { return YahtzeeConfigHelp::getTip(key); };
    question_ = AlertView::show({tip("YA_ALERT_PROMPT"), tip("YA_ABANDON_GAME"), [this] { leave(GiveUp); }},
                                AlertView::Question);
    prepareLeaveQuestion(*question_, GiveUp);
}

void YahtzeeGameScene::onSeatTouched(const Seat& seat)
{
    if (!seat.player)
        return;
    const long long id = seat.player->playerId;
    if (id == room_->playerId)
        Profile::open(*this, kPopUpZ);
    else if (room_->getKind() != RoomKind::Stage)
        Profile::openOf(
            *this, id, [this, id] { gifts_.choose(id); }, kPopUpZ);
}

void YahtzeeGameScene::openChat()
{
    KW::remove(chat_);
    chat_ = add(std::make_unique<ChatPanel>(board_->part("btn_chat"), "layout/yahtzee/Layer_Yahtzee_chat.csb", [] {}),
                kChatZ);
}

MatchGifts::Manner YahtzeeGameScene::giftManner()
{
    MatchGifts::Manner manner;
    manner.seatOf = [this](long long playerId) -> std::optional<MatchGifts::Seat> {
        constexpr float kHeadHeight = 160;
        if (const Seat* seat = board_->seatOf(playerId))
            return MatchGifts::Seat{seat->pet()->toScreen({0, kHeadHeight}), seat->pet()};
        return std::nullopt;
    };
    manner.announce = [this](const GivenGift& gift) { room_->ask(AskGift{gift.receiver, gift.giftId, gift.count}); };
    return manner;
}

void YahtzeeGameScene::onMenuItemClick(const std::string&)
{
    Settings::open(*this, kPopUpZ);
}

int YahtzeeGameScene::storePage() const
{
    return Store::Diamonds;
}

std::unique_ptr<ViewBase> makeScene(const GameEntryArgs& args)
{
    if (args.isGuide)
        return std::make_unique<TutorialScene>();
    return std::make_unique<YahtzeeGameScene>(args);
}
[[maybe_unused]] static const bool isRegistered = Views::add("app.product.yahtzee.views.YahtzeeGameScene", makeScene);

} // namespace yahtzee
