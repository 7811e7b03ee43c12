#include "app/product/guess/views/DrawGameScene.h"

#include "app/Call.h"
#include "app/Platform.h"
#include "app/product/guess/common/GuessEntry.h"
#include "app/product/guess/config/GuessConfigHelp.h"
#include "app/product/guess/views/canvas/SketchPage.h"
#include "app/product/guess/views/match/JudgeWords.h"
#include "app/product/guess/views/match/Lounge.h"
#include "app/product/guess/views/match/SeatRow.h"
#include "app/product/guess/views/match/StageBar.h"
#include "app/product/guess/views/match/TalkBar.h"
#include "app/product/guess/views/match/WordPanel.h"
#include "app/product/guess/views/result/Keepsake.h"
#include "app/product/guess/views/result/RoundPicture.h"
#include "app/product/guess/views/result/Settlement.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/KW.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/Sounds.h"
#include "app/utils/common/Vibration.h"
#include "app/utils/models/UserData.h"
#include "app/utils/network/Claims.h"
#include "app/utils/views/common/AlertView.h"
#include "app/utils/views/common/GameGiftAnimation.h"
#include "app/utils/views/common/Loading.h"
#include "app/utils/views/common/Pastimes.h"
#include "app/utils/views/lobby/Profile.h"
#include "app/utils/views/lobby/Rules.h"
#include "app/utils/views/lobby/Settings.h"
#include "app/utils/views/lobby/Shortage.h"
#include "app/utils/views/party/GoldChange.h"
#include "engine/layout/LayoutFile.h"
#include "engine/nodes/Sheets.h"
#include "engine/scene/TouchDispatcher.h"
#include "packages/mvc/Cover.h"

namespace guess {

namespace {

constexpr int kPopUpZ = 50;
constexpr Color kJudge{217, 110, 20}, kChatLine{185, 220, 242};
constexpr float kTalk = 244, kTalkBetweenGames = 284;

constexpr const char* kLaterSheets =
    "guess_sd/draw_panel guess_sd/guess_info guess_sd/guess_settlement common/com_chat common/gift";
constexpr const char* kEffects[] = {"click",         "guess_answer_right", "guess_answer_worng",
                                    "guess_faliure", "guess_game_over",    "guess_success"};

// Seconds
constexpr double kWait = 15, kWaitFull = 5, kWaitFullAgain = 3;
constexpr float kLastStrokes = 1.2f; // until the last strokes of the drawing have arrived
constexpr double kChoiceIsOver = 2;  // with less time left, the choice counts as over, since messages take a while

void toast(const char* key)
{
    AlertView::toast(GuessConfigHelp::getTip(key));
}

} // namespace

DrawGameScene::DrawGameScene(const GameEntryArgs& args)
    : MatchOf(args, "DrawGameScene"), invitations_(*this, *room_, [room = room_] {
          Invitations::Card card;
          card.title = HostText("120");
          card.text = HostText("121");
          card.extend = {{"roomId", room->room_id}};
          card.failure = GuessConfigHelp::getTip("GUESS_FIGHTING_ERROR");
          card.isAlwaysOpen = true;
          return card;
      })
{
}

DrawGameScene::~DrawGameScene() = default;

// ---- Building

void DrawGameScene::onEnter()
{
    for (const char* effect : kEffects)
        loadGuessEffect(effect);
    Sheets::readAhead(kLaterSheets);
    buildViews();
    listenToRoom();
    joinRoom();
    if (app->userData->getGold() < GameUser::kReserve) {
        Call::giveUpBattle();
        delayCallBack(this, 0.5f, [] { toast("GUESS_TIP9"); });
    }
}

void DrawGameScene::buildViews()
{
    layout_ = add(Layout::loadLayer("layout/guess/Scene_Guess_Hall.csb"));
    bar_ = add<StageBar>(*room_, *layout_);
    seats_ = add<SeatRow>(*room_, *layout_, [this](const Seat& seat) { onSeatTapped(seat); });
    lounge_ = add<Lounge>(*room_, *layout_,
                          Lounge::Actions{[this] { invitations_.invite(); }, [this] { Rules::open(*this); },
                                          [this] { return untilNext(); }});
    words_ = add<WordPanel>(*room_, *layout_);
    add<WatcherButtons>(*room_, part("xuanci_show_bg"), watcherActions());
    JudgeChat::Style style;
    style.judgeName = kJudge;
    style.judgeText = style.text;
    style.line = kChatLine;
    chat_ = part("bg_chat").add<JudgeChat>(part("bg_chat").size(), "GUESS_JUDGE", style);
    talk_ = add<TalkBar>(*layout_, *chat_, [this](const std::string& text) { room_->ask(Guess{text}); });
    addClickEventListener(&part("btn_close"), [this] { askWhetherToLeave(); });
    addClickEventListener(&part("btn_set"), [this] { Settings::open(*this); });
    GameEvent::addEventListener(GameEvent::EVENT_CHANGE_LANGUAGE, *this,
                                [this](const Event&) { room_->changeLanguage(); });
    GameEvent::addEventListener(GameEvent::EVENT_SET_RECIVE_MESSAGE, *this, [this](const Event& event) {
        const auto message = event.get<ChatMessage>("data");
        if (room_->getRoomPlayerInfo(message.playerId))
            chat_->say(message);
    });
    seats_->refresh();
    showWaiting();
    layout_->fitToScreen([this] { makeRoomToTalk(); });
}

void DrawGameScene::listenToRoom()
{
    room_->addEventListener(GameUser::SEATS_CHANGED, *this, [this](const Event&) { showRoom(); });
    room_->addEventListener(GameUser::STAGE_CHANGED, *this, [this](const Event&) { showStage(); });
    room_->listen<Readiness>(*this, [this](const Readiness& readiness) { showReadiness(readiness); });
    room_->listen<SeatAnswer>(*this, [this](const SeatAnswer& answer) { showSeatAnswer(answer); });
    room_->listen<Begin>(*this, [this](const Begin& begin) { showBegin(begin); });
    room_->listen<MovedToAudience>(*this, [this](const MovedToAudience&) {
        toast("GUESS_AUDIENCE");
        bar_->stop();
        vibrate();
    });
    room_->listen<PersonLeft>(*this, [this](const PersonLeft& left) { showDeparture(left); });
    room_->listen<Drawer>(*this, [this](const Drawer&) {
        if (room_->missedBy)
            judge(Missed, {room_->missedBy});
    });
    room_->listen<StageChange>(
        *this, [this](const StageChange&) { bar_->start(room_->operatorStageLeftTime, room_->operatorStageSumTime); });
    room_->listen<WordOffer>(*this, [this](const WordOffer& offer) { showOffer(offer); });
    room_->listen<Hints>(*this, [this](const Hints&) { showHint(); });
    room_->listen<Answer>(*this, [this](const Answer& answer) { showAnswer(answer); });
    room_->listen<StageTime>(*this, [this](const StageTime& time) {
        bar_->start(time.left, time.full);
        judge(Hurry, {});
    });
    room_->listen<Ranking>(*this, [this](const Ranking& ranking) { showRanking(ranking); });
    room_->listen<Restart>(*this, [this](const Restart&) {
        hasShaken_ = false;
        talk_->forgetPointer();
        showStage();
        onceRead([this] { lounge_->speakAgain(); });
    });
    room_->listen<ChatLine>(*this, [this](const ChatLine&) { chat_->say(room_->chatList.back()); });
    room_->listen<JudgeLine>(*this, [this](const JudgeLine& line) {
        hear(line);
        seats_->refresh(); // the judge may have said that somebody is away, or back
        if (roundPicture_)
            roundPicture_->showWord();
    });
    room_->listen<Gift>(*this, [this](const Gift& gift) { presents_.show(gift); });
}

// ---- Who comes and goes

void DrawGameScene::leadOut()
{
    leaveGame();
}

void DrawGameScene::showRoom()
{
    KW::remove(network_loading);
    seats_->refresh();
    if (!room_->getRoomPlayerInfo(cardOf_))
        KW::remove(card_);
    presents_.refresh();
    greet();
    tellAbsence(room_->reportAbsence());
    lounge_->refresh();
    talk_->setOpen(mayTalk(), room_->roomPlayers.size() < 2);
    if (app->userData->getGold() >= GameUser::kReserve && !std::exchange(hasChallenged_, true))
        invitations_.challenge();
}

void DrawGameScene::tellAbsence(const Absence& absence)
{
    if (absence.hasMissedChoice)
        judge(Missed, {room_->playerId});
    else if (absence.points)
        judge(TurnOver, {*absence.points});
    if (absence.points == 0 && absence.guessers)
        tellWhyNothing(*absence.guessers);
    if (!absence.hasGameEnded)
        return;
    judge(GameOver, {});
    hasToldRanking_ = false;
    askGoldChange(whileAlive(this, [this](const std::string& change) {
        if (!hasToldRanking_) // otherwise the ranking has already said how much gold was won or lost
            judge(GoldChanged, {change});
    }));
}

void DrawGameScene::greet()
{
    const bool hasLookedOn = std::exchange(looksOn_, !room_->getSeatedMe());
    const long long id = room_->greetNewcomer();
    if (!id)
        return;
    if (!room_->isReconnection)
        return judge(room_->isComeback ? Comeback : Welcome, {id});
    if (room_->isSeated(id)) {
        if (!hasJudged_)
            judge(Comeback, {id});
        return;
    }
    if (id == room_->playerId && hasLookedOn)
        return;
    judge(room_->room_state == 0 ? Comeback : NewAudience, {id});
    if (id == room_->playerId)
        delayCallBack(this, 0.5f, [] { toast("GUESS_AUDIENCE"); });
}

void DrawGameScene::onSeatTapped(const Seat& seat)
{
    if (seat.player())
        showCard(seat.player()->playerId);
    else if (room_->room_state == 0 && !room_->getSeatedMe() && !room_->sitDown(seat.number))
        toast("GUESS_ERROR1");
}

void DrawGameScene::showReadiness(const Readiness& readiness)
{
    if (readiness.result)
        return toast("GUESS_TIP3");
    seats_->refresh();
    const bool isMine = readiness.playerId == room_->playerId;
    if (isMine && !readiness.isReady)
        bar_->start(readiness.left_game_ready, readiness.left_game_ready);
    else if (isMine || readiness.isStopped)
        bar_->stop();
}

void DrawGameScene::showSeatAnswer(const SeatAnswer& answer)
{
    if (answer.result == SeatAnswer::Taken)
        toast("GUESS_TIP10");
    else if (answer.result == SeatAnswer::TooPoor)
        onNotEnoughCoinsHandle();
    else
        bar_->start(answer.left_game_ready, answer.left_game_ready);
}

void DrawGameScene::showBegin(const Begin& begin)
{
    const bool isFull = room_->roomPlayers.size() == GameUser::kSeats;
    switch (begin.state) {
    case Begin::Soon: bar_->start(isFull ? kWaitFull : kWait, 0); return judge(AllReady, {});
    case Begin::SoonAgain:
        bar_->start(isFull ? kWaitFullAgain : kWait, 0);
        lounge_->speakAgain();
        return judge(AllReady, {});
    case Begin::NotYet: bar_->stop(); return lounge_->speakAgain();
    case Begin::Now: closePastimes(*this); return seats_->refresh();
    default: return;
    }
}

void DrawGameScene::showDeparture(const PersonLeft& left)
{
    if (left.playerId != room_->playerId)
        return showRoom();
    room_->line->close(); // otherwise a waiting view covers the scene when the server closes the line
    onceRead([this, isTooPoor = left.reason != 0] {
        if (isLeaving())
            return leaveGame();
        if (isTooPoor)
            return offerGold();
        AlertView::Args question{"", GuessConfigHelp::getTip("GUESS_REMOVED"), findRoom, leaveGame};
        question.onBack = [] {}; // the back key does not close it, since the player is no longer in the room below
        KW::remove(removed_);
        removed_ = AlertView::show(std::move(question), AlertView::Question);
    });
}

void DrawGameScene::tellRefusal(int status)
{
    constexpr int kTooPoor = 2;
    if (status == kTooPoor)
        offerGold();
    else
        MatchScene::tellRefusal(status);
}

void DrawGameScene::offerGold()
{
    pictureComes_.stop(); // the turn's picture would close the offer when it appears
    KW::remove(roundPicture_);
    Shortage::open(*this);
    awaitGold(app->userData->getGold());
}

/// Waits until the player has closed all that the offer has opened.
void DrawGameScene::awaitGold(long long before)
{
    constexpr float kLook = 0.25f;
    delayCallBack(this, kLook, [this, before] {
        const long long gold = app->userData->getGold();
        if (Cover::isAnyOpen())
            awaitGold(before);
        else if (gold >= GameUser::kReserve)
            findRoom();
        else if (gold > before)
            offerGold();
        else if (Claims::isWaiting(ACT_RECHARGE_CALLBACK_CODE))
            awaitPayment(before);
        else
            leaveGame();
    });
}

/// Waits for the web server to confirm the player's payment.
void DrawGameScene::awaitPayment(long long before)
{
    constexpr float kLook = 0.25f, kLongest = 15;
    Loading* notice = Loading::show();
    delayCallBack(notice, kLongest, leaveGame);
    notice->every(kLook, [this, before, notice] {
        if (Claims::isWaiting(ACT_RECHARGE_CALLBACK_CODE))
            return;
        notice->remove();
        awaitGold(before);
    });
}

void DrawGameScene::askWhetherToLeave()
{
    if (!room_->isPlaying())
        return leave(Leave);
    Node* question =
        AlertView::show({GuessConfigHelp::getTip("GUESS_ALERT_PROMPT"), GuessConfigHelp::getTip("GUESS_ABANDON_GAME"),
                         whileAlive(this, [this] { leave(GiveUp); })},
                        AlertView::Question);
    prepareLeaveQuestion(*question, GiveUp);
}

// ---- The turn

void DrawGameScene::showStage()
{
    TouchDispatcher::viewChanged();
    words_->hide();
    talk_->removePointer();
    pictureComes_.stop();
    KW::remove(roundPicture_);
    KW::remove(urging_);
    lounge_->setShown(room_->getPhase() == Phase::Waiting);
    talk_->setOpen(mayTalk(), room_->roomPlayers.size() < 2);
    seats_->refresh();
    switch (room_->getPhase()) {
    case Phase::Waiting: showWaiting(); break;
    case Phase::Choosing: showChoice(); break;
    case Phase::Drawing: showDrawing(); break;
    case Phase::Showing: showPicture(); break;
    }
    makeRoomToTalk();
    if (hasToGuess())
        talk_->askForGuess(!room_->isReconnection);
}

void DrawGameScene::makeRoomToTalk()
{
    const bool isDrawing = page_ && page_->visible();
    talk_->setTop(room_->getPhase() == Phase::Waiting ? kTalkBetweenGames : isDrawing ? page_->bottom() : kTalk);
}

void DrawGameScene::showWaiting()
{
    if (page_)
        bar_->stop(); // a game has ended
    KW::remove(page_);
    seats_->clearMarks();
    if (const PlayerInfo* me = room_->getSeatedMe(); me && !me->isReady)
        bar_->start(me->left_game_ready, me->left_game_ready);
    bar_->beginStage("GUESS_STAGE_READY");
}

void DrawGameScene::showChoice()
{
    if (room_->isDrawer())
        KW::remove(settlement_); // the drawer has to choose a word; the others can go on reading the last result
    toldAnswer_ = "";
    hasToldRanking_ = false;
    openPage();
    page_->setVisible(false);
    seats_->clearAnswers();
    bar_->beginStage("GUESS_STAGE_XUANCI");
    if (!room_->isDrawer())
        return words_->showDrawer();
    closePastimes(*this);
    catchLateFinger(*this); // a player who is still typing must not choose a word
    if (!room_->offer.words.empty())
        showWords();
}

void DrawGameScene::showOffer(const WordOffer& offer)
{
    if (offer.result)
        return toast("GUESS_BUYSHOP_LACKOFGOLD");
    if (!room_->isDrawer() || room_->getPhase() != Phase::Choosing)
        return;
    showWords();
}

void DrawGameScene::showWords()
{
    words_->showOffer();
    if (!std::exchange(hasShaken_, true))
        vibrate();
}

void DrawGameScene::showDrawing()
{
    KW::remove(settlement_);
    if (!page_)
        openPage();
    page_->setVisible(true);
    page_->setUse(room_->isDrawer() ? SketchPage::Use::Drawing : SketchPage::Use::Watching);
    seats_->clearMarks();
    seats_->showTurn();
    bar_->beginStage(room_->isDrawer() ? "GUESS_STAGE_DRAW" : "");
    showHint();
}

void DrawGameScene::showPicture()
{
    if (!page_)
        openPage();
    const bool isNews = !room_->isReconnection;
    page_->setUse(SketchPage::Use::Finished);
    if (isNews)
        playGuessEffect("guess_game_over");
    seats_->endAnswers();
    bar_->beginStage("GUESS_STAGE_RESULT");
    presents_.close();
    // The result of the game may follow.
    for (const char* layout : {"Layer_Guess_Settlement", "Node_Guess_Settlement_Item"})
        LayoutFile::readAhead(std::string("layout/guess/") + layout);
    pictureComes_ = delayCallBack(page_, kLastStrokes, [this, isNews] {
        seats_->clearAnswers();
        closePastimes(*this);
        const auto giveFlower = [this] {
            if (room_->getMyGold() < GuessConfigHelp::getGiftConfig().front().gold)
                return toast("GUESS_TIP11"); // a short notice, since the store would cover the picture
            presents_.giveFlower();
        };
        roundPicture_ = add(std::make_unique<RoundPicture>(*room_, bar_->left(), isNews, giveFlower), kPopUpZ);
        catchLateFinger(*this);
    });
}

double DrawGameScene::untilNext() const
{
    const PlayerInfo* me = room_->getSeatedMe();
    // During a game, and until the player is ready, the bar does not count down to the next game.
    const bool countsElse = room_->room_state || (me && !me->isReady);
    return countsElse ? 0 : bar_->left();
}

void DrawGameScene::showRanking(const Ranking& ranking)
{
    KW::remove(settlement_);
    closePastimes(*this);
    words_->hide();
    if (room_->getPhase() == Phase::Choosing && bar_->left() < kChoiceIsOver)
        judge(LastMissed, {room_->operatorId});
    settlement_ = add(std::make_unique<Settlement>(*room_, ranking, [this] { return untilNext(); }), kPopUpZ);
    if (!std::exchange(hasToldRanking_, true))
        tellRanking(ranking);
}

void DrawGameScene::tellRanking(const Ranking& ranking)
{
    chat_->judge(rankingWords(*room_, ranking));
    for (const RankRow& row : ranking.rows)
        if (row.playerId == room_->playerId)
            judge(GoldChanged, {goldChange(row.gold)});
}

void DrawGameScene::showAnswer(const Answer& answer)
{
    seats_->showAnswer(answer);
    if (roundPicture_)
        roundPicture_->showPoints();
    if (answer.isRight != 1 || answer.playerId != room_->playerId || room_->getSeatedMe())
        return;
    judge(RightWatching, {});
    seats_->tellOwn();
    playGuessEffect("guess_answer_right");
}

void DrawGameScene::showHint()
{
    const std::string hint = room_->getHint();
    if (!hint.empty() && room_->getPhase() == Phase::Drawing)
        bar_->show(hint);
}

void DrawGameScene::openPage()
{
    if (page_)
        page_->setUse(SketchPage::Use::Finished); // closes what the drawer has opened
    KW::remove(page_);
    page_ = part("bg_center").add<SketchPage>(*room_, watcherActions());
}

WatcherButtons::Actions DrawGameScene::watcherActions()
{
    return {
        [this] { presents_.giveFlower(); },
        [this] { presents_.throwEgg(); },
        [this] { keepPicture(false); },
        [this] { keepPicture(true); },
    };
}

bool DrawGameScene::isAsked() const
{
    const Phase phase = room_->getPhase();
    return hasToGuess() || (room_->isDrawer() && (phase == Phase::Choosing || phase == Phase::Drawing));
}

bool DrawGameScene::hasToGuess() const
{
    const bool isGuesser = room_->getSeatedMe() && !room_->isDrawer();
    return room_->getPhase() == Phase::Drawing && isGuesser && !room_->hasGuessed(room_->playerId);
}

// ---- The talk

bool DrawGameScene::mayTalk() const
{
    const bool draws =
        room_->isDrawer() && (room_->getPhase() == Phase::Choosing || room_->getPhase() == Phase::Drawing);
    return !draws && room_->roomPlayers.size() > 1;
}

void DrawGameScene::hear(const JudgeLine& line)
{
    hasJudged_ = true;
    if (line.code == ChooseNow)
        return urge();
    if (line.code == kAnswerLine && std::exchange(toldAnswer_, room_->answer) == room_->answer)
        return; // the server repeats the answer after a reconnection
    JudgeChat::Words words = judgeWords(*room_, line);
    const bool isOwnMiss = line.code == Missed && line.id(0) == room_->playerId;
    if (words && (isOwnMiss || line.code == LastMissed)) // also as a notice, since the chat may be covered
        AlertView::toast(words());
    if (words)
        chat_->judge(std::move(words));
    if (line.code == kAnswerLine && line.id(2) == room_->playerId && line.values.size() > 3 && !line.id(3))
        tellWhyNothing(line.id(1) ? Guessers::All : Guessers::None);
}

void DrawGameScene::tellWhyNothing(Guessers guessers)
{
    if (guessers != Guessers::Some)
        judge(guessers == Guessers::All ? GuessedByAll : GuessedByNobody, {});
}

/// Reminds the player to choose a word. The notice lies above the words, which can still be touched.
void DrawGameScene::urge()
{
    constexpr float kAboveMiddle = 240;
    urging_ = AlertView::toast(GuessConfigHelp::getTip("GUESS_TIP21"));
    if (urging_) {
        Node& panel = *urging_->find("bg");
        panel.setPosition(panel.position() + Vec2{0, kAboveMiddle});
    }
}

void DrawGameScene::judge(int code, const std::vector<json>& values)
{
    hear({code, values});
}

// ---- Gifts and pictures

/// Finds a player's face where it shows now: the picture after a turn covers the seats, and has the drawer's.
std::optional<MatchGifts::Seat> DrawGameScene::findFace(long long playerId) const
{
    const Seat* seat = seats_->of(playerId);
    if (!seat || settlement_)
        return std::nullopt;
    if (!roundPicture_)
        return MatchGifts::Seat{seat->position(), seat->face()};
    if (playerId != room_->operatorId)
        return std::nullopt;
    Node& face = roundPicture_->drawerFace();
    return MatchGifts::Seat{face.toScreen({}), face.parent()};
}

void DrawGameScene::showGift(const Gift& gift)
{
    if (gift.isAnnounced)
        judge(Flower, {gift.sender, gift.receiver});
    if (gift.giftId == Presents::kEgg)
        return showEgg(gift);
    if (gift.receiver == room_->playerId)
        vibrate();
}

void DrawGameScene::showEgg(const Gift& egg)
{
    if (!page_)
        return;
    const Seat* seat = seats_->of(egg.sender);
    const Vec2 from = seat ? seat->position() + Vec2{0, 40} : part("btn_audience_bg").toScreen({-60, -35});
    GameGiftAnimation::peltedBadEggs(from, page_->getTarget());
    judge(EggThrown, {egg.sender, egg.receiver});
}

void DrawGameScene::showCard(long long playerId)
{
    KW::remove(card_);
    cardOf_ = playerId;
    card_ = Profile::openOf(*this, playerId, [this, playerId] { presents_.choose(playerId); });
}

void DrawGameScene::keepPicture(bool share)
{
    const std::unique_ptr<Node> frame = Keepsake::frame(room_->picture);
    const Keepsake picture(*this, *frame);
    if (share)
        picture.share();
    else
        picture.save();
}

REGISTER_VIEW("app.product.guess.views.DrawGameScene", DrawGameScene);

} // namespace guess
