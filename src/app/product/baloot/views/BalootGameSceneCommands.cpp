// What the scene does with the messages of the server.

#include "app/product/baloot/config/BalootConfigHelp.h"
#include "app/product/baloot/model/Questions.h"
#include "app/product/baloot/views/BalootGameScene.h"
#include "app/product/baloot/views/popup/AuctionQuestion.h"
#include "app/product/baloot/views/popup/AwayNotice.h"
#include "app/product/baloot/views/popup/BidQuestion.h"
#include "app/product/baloot/views/popup/DoubleQuestion.h"
#include "app/product/baloot/views/popup/ProjectQuestion.h"
#include "app/product/baloot/views/popup/SuitQuestion.h"
#include "app/product/baloot/views/result/GameResultView.h"
#include "app/product/baloot/views/result/RoundResultView.h"
#include "app/product/baloot/views/table/TableButtons.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/Formats.h"
#include "app/utils/common/KW.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/common/SoundType.h"
#include "app/utils/models/UserData.h"
#include "app/utils/network/HttpRpcCode.h"
#include "app/utils/views/common/Pastimes.h"
#include "app/utils/views/gift/GiftStyle.h"
#include "app/utils/views/guide/GuideController.h"
#include "app/utils/views/match/PrivateRoomTip.h"
#include "engine/nodes/Label.h"

#include <map>

namespace baloot {

namespace {

enum { kPrivateRoomZ = 30, kMenuZ = 100, kRoundZ = 115, kAboveHintZ = 122, kOfflineZ = 122, kResultZ = 130 };

/// Whether the player can pay for the gift that is chosen first. If not, a hint about gifts would lead to the store.
bool canGive()
{
    const auto& gifts = BalootConfigHelp::getCartoonConfig();
    if (gifts.empty())
        return false;
    const GiftItem& first = gifts.front();
    return first.gold <= GiftStyle::spendableGold() && first.price <= app->userData->getDiamonds();
}

} // namespace

void BalootGameScene::listenToRoom()
{
    room_->listen<RoomInfo>(*this, [this](const RoomInfo&) { showRoom(); });
    room_->listen<TableCleared>(*this, [this](const TableCleared&) {
        endBidding();
        showRoom();
    });
    room_->listen<TableCards>(*this, [this](const TableCards&) { showTable(); });
    room_->listen<FaceUpCard>(*this, [this](const FaceUpCard& faceUp) {
        deck_->showOpenCard(faceUp.card);
        refreshMenu();
    });
    room_->listen<Scores>(*this, [this](const Scores& scores) { score_->showScores(scores); });
    room_->listen<Gift>(*this, [this](const Gift& gift) { gifts_.show(gift); });

    play(&BalootGameScene::showPhase);
    play(&BalootGameScene::showWaiting);
    play(&BalootGameScene::showLeaveAnswer);
    play(&BalootGameScene::showDeparture);
    play(&BalootGameScene::showOnlineState);

    play(&BalootGameScene::showDealer);
    play(&BalootGameScene::showDeal);
    play(&BalootGameScene::showTurn);
    play(&BalootGameScene::showBidMenu);
    play(&BalootGameScene::showBid);
    play(&BalootGameScene::showSuitMenu);
    play(&BalootGameScene::showContract);
    play(&BalootGameScene::showTakenCard);
    play(&BalootGameScene::showDoubleMenu);
    play(&BalootGameScene::showDouble);
    play(&BalootGameScene::showProjectMenu);
    play(&BalootGameScene::showDeclaredProjects);
    play(&BalootGameScene::showProjects);

    play(&BalootGameScene::showPlayable);
    play(&BalootGameScene::showPlay);
    play(&BalootGameScene::showTrick);
    play(&BalootGameScene::showWonTricks);
    play(&BalootGameScene::showRound);
    play(&BalootGameScene::showResult);
}

void BalootGameScene::listenToClient()
{
    room_->addEventListener(GameUser::MATCH_OVER, *this, [this](const Event&) { buttons_->closePanels(); });
    GameEvent::addEventListener(GameEvent::EVENT_SET_RECIVE_MESSAGE, *this, [this](const Event& event) {
        const ChatMessage message = event.get<ChatMessage>("data");
        SoundType::BALOOT_EFFECT(BalootSound::MsgReceive);
        if (Seat* seat = seatOf(message.playerId))
            seat->showMessage(message);
    });
    for (const char* event : {GameEvent::EVENT_UPDATE_GOLD, GameEvent::EVENT_UPDATE_DIAMONDS})
        GameEvent::addEventListener(event, *this, [this](const Event&) { showBalances(); });
}

// ---- The room

void BalootGameScene::showRoom()
{
    KW::remove(network_loading);
    refreshMenu();
    const std::map<int, PlayerInfo*> players = room_->getRoomPlayers();
    for (const auto& seat : seats_) {
        const auto player = players.find(seat->viewSeat);
        if (player == players.end())
            seat->clear();
        else
            seat->show(*player->second);
        seat->setDealer(seat->player && seat->player->playerId == room_->dealerId);
    }
    shownDealer_ = room_->dealerId;
    if (!shownDealer_)
        deck_->hide();
    seatAt(1).hand.setInPlay(room_->room_state > Declaring);
    lightHand();
    showTable();
    score_->showContract(*room_);
    score_->showScores(room_->scores);
    refreshPrivateRoom();
    showBalances();
}

void BalootGameScene::showTable()
{
    trick_->clear();
    for (const CardPlayed& play : room_->tableCards)
        if (const Seat* seat = seatOf(play.playerId))
            trick_->show(play.card, seat->viewSeat);
}

void BalootGameScene::showPhase(const RoomState& state)
{
    const bool inPlay = state.state > Declaring;
    if (inPlay)
        deck_->hide();
    seatAt(1).hand.setInPlay(inPlay);
    refreshPrivateRoom();
}

/// Shows a private table's number and entry fee until the game begins or, for a player who is led back there, until the
/// table is full. Then also removes a tournament's notice that players are missing. A tournament's round has begun once
/// there is a dealer, whatever `room_state` says.
void BalootGameScene::refreshPrivateRoom()
{
    const bool plays = room_->isMatch ? room_->dealerId != 0 : room_->room_state > Waiting;
    const bool isFull = room_->roomPlayers.size() == 4;
    // A player who is led back to a full table may have paid already, and come between two deals.
    const bool mayHavePaid = room_->dealerId || !room_->isPrivNoStart() || args_.isLogin;
    if (plays || (isFull && mayHavePaid))
        return KW::remove(privateRoomTip_);
    if (!room_->isPrivateRoom())
        return;
    if (!privateRoomTip_) {
        privateRoomTip_ =
            add(std::make_unique<PrivateRoomTip>("layout/baloot/Node_Baloot_Private_Room_Tip.csb"), kPrivateRoomZ);
        privateRoomTip_->onInvite = [this] { invitations_.invite(); };
    }
    PrivateRoomTip::Room shown;
    shown.number = room_->room_id;
    shown.caption = BalootConfigHelp::getTip("TABLE_CODE");
    shown.message = entryFee(room_->getAnte());
    if (!isFull) {
        shown.message = BalootConfigHelp::getTip("PRIVATE_ROOM_GAME_NOTICE") + "\n" + shown.message;
        shown.invite = BalootConfigHelp::getTip("INVITE");
    }
    privateRoomTip_->show(shown);
}

/// Shows that players are still missing. If other messages already wait, goes on with them at once, since the server
/// may send this one every second.
void BalootGameScene::showWaiting(const WaitingNotice&, Done done)
{
    constexpr float kShown = 3;
    showNotice("BALOOT_WAITTING_PLAYER");
    if (room_->queue.size() == 1)
        delayCallBack(this, kShown, std::move(done));
}

void BalootGameScene::showNotice(const std::string& key, int z)
{
    constexpr float kShown = 3, kMargin = 30;
    Node& notice = *child("tip");
    notice.setZ(z);
    showText(notice, "ttf", BalootConfigHelp::getTip(key), notice.size().width - kMargin);
    notice.setVisible(true);
    notice.stopActions();
    notice.run(sequence(wait(kShown), hide()));
}

/// Leads to the hall when the server lets the player leave. In a running game, first gives the server some seconds to
/// send the result or the player's departure. It may send neither.
void BalootGameScene::showLeaveAnswer(const LeaveAnswer& answer)
{
    constexpr float kEndFollows = 3;
    if (answer.state == 1)
        delayCallBack(this, room_->isPrivNoStart() ? 0 : kEndFollows, [this] { goOut(); });
}

void BalootGameScene::showDeparture(const PlayerLeft& departure)
{
    if (departure.playerId == room_->playerId)
        return goOut(departure.wasRemoved);
    for (const auto& seat : seats_)
        if (seat->player)
            seat->showPresence();
        else
            seat->clear();
    refreshPrivateRoom();
}

void BalootGameScene::showOnlineState(const OnlineState& state)
{
    const bool isAway = state.status == 1;
    buttons_->liftHome(isAway);
    if (!isAway)
        return KW::remove(offline_);
    if (offline_)
        return;
    gifts_.close();
    buttons_->closePanels();
    SoundType::BALOOT_EFFECT(BalootSound::Offline);
    offline_ = add(std::make_unique<AwayNotice>([this] {
                       KW::remove(offline_);
                       buttons_->liftHome(false);
                       room_->playAgain();
                   }),
                   kOfflineZ);
}

// ---- Questions to the player

void BalootGameScene::closeMenu()
{
    KW::remove(menu_);
    raiseOwn(kOwnZ);
    endHint(BidHint);
}

/// Sets the depth of the player's hand, and puts the head right above it, so that the cards do not cover the speech
/// bubble.
void BalootGameScene::raiseOwn(int z)
{
    child("cards_cont1")->setZ(z);
    child("node_player_1")->setZ(z + 1);
}

/// Closes the open question, unless it asks for projects: that one belongs to no turn, and closes by itself.
void BalootGameScene::endTurnMenu()
{
    if (!dynamic_cast<ProjectQuestion*>(menu_.get()))
        closeMenu();
}

/// Whether the player is asked to double. That question stays open until somebody answers or plays.
bool BalootGameScene::isDoubling() const
{
    return dynamic_cast<DoubleQuestion*>(menu_.get());
}

void BalootGameScene::endBidding()
{
    if (!isDoubling())
        endTurnMenu();
}

void BalootGameScene::refreshMenu()
{
    if (auto* question = dynamic_cast<AuctionQuestion*>(menu_.get()))
        question->refresh();
}

void BalootGameScene::offerHint(Hint hint)
{
    const bool isAboutGifts = hint == GiftHint || hint == SendGiftHint;
    if (room_->getMyInfo() && room_->getMyInfo()->isOnline() && (!isAboutGifts || canGive()))
        GuideController::offerStage(hint);
}

void BalootGameScene::endHint(Hint hint)
{
    GuideController::endStage(hint);
}

void BalootGameScene::openMenu(std::unique_ptr<Node> menu)
{
    closeMenu();
    closePastimes(*this);
    menu_ = add(std::move(menu), kMenuZ);
    raiseOwn(kOwnOverMenuZ);
}

void BalootGameScene::showBidMenu(const BidMenu& menu)
{
    openMenu(std::make_unique<BidQuestion>(*room_, menu.offers, [this](int bid) { answer(AskBid{bid}); }));
    offerHint(BidHint);
}

void BalootGameScene::showSuitMenu(const SuitMenu& menu, Done done)
{
    constexpr float kPause = 0.5f;
    openMenu(std::make_unique<Node>()); // an empty menu: if it is closed during the pause, no question opens
    delayCallBack(menu_, kPause, [this, menu, done] {
        openMenu(makeSuitMenu(menu, [this](int suit) { answer(AskSuit{suit}); }));
        done();
    });
}

std::unique_ptr<Node> BalootGameScene::makeSuitMenu(const SuitMenu& menu, std::function<void(int)> onChosen)
{
    return std::make_unique<SuitQuestion>(menu.suits, std::move(onChosen));
}

void BalootGameScene::showDoubleMenu(const DoubleMenu& menu)
{
    const bool hasModes = !room_->isSun() && (menu.level == Double || menu.level == Quadruple);
    if (!isDoubling())
        openMenu(std::make_unique<DoubleQuestion>(menu.level, hasModes, [this](int level, int mode) {
            answer(AskDouble{level, mode});
        }));
}

/// Asks the player which projects to declare. If the server asks twice, the open question stays: a new one could stay
/// open longer than the server waits.
void BalootGameScene::showProjectMenu(const ProjectMenu& menu)
{
    if (const auto* question = dynamic_cast<ProjectQuestion*>(menu_.get());
        question && question->offered == menu.projects)
        return;
    const bool wasOnline = room_->getMyInfo() && room_->getMyInfo()->isOnline();
    openMenu(std::make_unique<ProjectQuestion>(menu.projects, room_->isSun(), [=](const Projects& chosen) {
        closeMenu();
        if (wasOnline && room_->getMyInfo() && room_->getMyInfo()->isOnline())
            room_->declare(menu.projects, chosen);
    }));
}

// ---- Dealing, turns, bids and projects

void BalootGameScene::showDealer(const Dealer& dealer, Done done)
{
    constexpr float kMove = 1;
    const bool isNew = std::exchange(shownDealer_, dealer.playerId) != dealer.playerId && !room_->isReconnection;
    refreshPrivateRoom();
    for (const auto& seat : seats_) {
        seat->setDealer(seat->player && seat->player->playerId == dealer.playerId);
        if (seat->player && isNew)
            seat->show(*seat->player);
    }
    const Seat* seat = room_->room_state <= Declaring ? seatOf(dealer.playerId) : nullptr;
    if (seat)
        deck_->moveTo(seat->viewSeat, isNew ? kMove : 0);
    if (seat && isNew)
        goOnAfter(kMove, std::move(done));
    else
        done(); // the deck does not move: the server may also name the dealer of a deal that is over
}

/// Deals cards to a player. When everybody gets their first five cards, the next player's cards leave the deck while
/// these are still flying.
void BalootGameScene::showDeal(const CardsDealt& dealt, Done done)
{
    Seat* seat = seatOf(dealt.playerId);
    if (!seat)
        return done();
    if (!room_->isReconnection)
        SoundType::BALOOT_EFFECT(BalootSound::SendCard);
    const Hand::Times times = seat->hand.deal(seat->player->hand_cards, deck_->node());
    goOnAfter(room_->room_state < FirstBids ? times.begun : times.arrived, std::move(done));
}

void BalootGameScene::showTakenCard(const CardTaken& taken, Done done)
{
    deck_->showOpenCard(0);
    Seat* seat = seatOf(taken.playerId);
    if (!seat)
        return done();
    if (!room_->isReconnection)
        SoundType::BALOOT_EFFECT(BalootSound::SendCard);
    goOnAfter(seat->hand.deal(seat->player->hand_cards, deck_->node()).arrived, std::move(done));
}

void BalootGameScene::showTurn(const Turn& turn)
{
    constexpr float kPause = 0.2f;
    if (room_->room_state > Waiting && !std::exchange(isAccountRead_, true)) // the stake has left the account
        delayCallBack(this, kPause, [] { HttpRpcCode::updatePlayerInfo(); });
    if (!room_->isMyTurn()) {
        endBidding();
        seatAt(1).hand.darken();
    }
    for (const auto& seat : seats_)
        if (seat->player && seat->player->playerId == turn.playerId)
            seat->startTurn(float(turn.seconds - room_->queue.waited()), room_->isMyTurn() && !offline_);
        else
            seat->endTurn();
}

void BalootGameScene::showBid(const BidMade& made)
{
    if (made.playerId == room_->playerId)
        endBidding();
    for (const auto& seat : seats_)
        if (seat.get() == seatOf(made.playerId)) {
            seat->endTurn();
            seat->say(BalootType::bidText(room_->room_state, made.bid));
        } else {
            seat->hideBid();
        }
}

void BalootGameScene::showContract(const ContractMade& made)
{
    if (made.isAnswerTo(room_->playerId))
        endBidding();
    Seat* seat = seatOf(made.playerId);
    if (seat && made.isComplete())
        seat->endTurn();
    if (made.isPass()) {
        if (seat)
            seat->say(BalootType::bidText(FirstBids, Pass));
        return;
    }
    score_->showContract(*room_);
    if (room_->getMyInfo())
        seatAt(1).hand.show(room_->getMyInfo()->hand_cards); // the order of the cards depends on the trumps
}

void BalootGameScene::showDouble(const Doubled& doubled)
{
    endTurnMenu();
    score_->showContract(*room_);
    if (Seat* seat = seatOf(doubled.playerId)) {
        seat->endTurn();
        seat->say(BalootType::doubleText(doubled.level, doubled.mode));
    }
}

void BalootGameScene::showDeclaredProjects(const ProjectsDeclared& declared)
{
    std::map<int, int> counts;
    for (int kind : declared.kinds)
        ++counts[kind];
    const char* also = UserData::isArLanguage() ? " و" : " & ";
    std::string text;
    for (const auto& [kind, count] : counts)
        text +=
            (text.empty() ? "" : also) + BalootType::projectText(kind) + (count > 1 ? "*" + std::to_string(count) : "");
    if (Seat* seat = seatOf(declared.playerId))
        seat->say(text);
}

void BalootGameScene::showProjects(const ProjectsShown& shown)
{
    constexpr float kAboveBar = 40; // in a tournament, hand and projects lie higher, above a bar
    if (Seat* seat = seatOf(shown.playerId))
        seat->showProjects(shown.projects, room_->isMatch ? kAboveBar : 0);
}

// ---- The tricks

void BalootGameScene::showPlayable(const PlayTurn&)
{
    endTurnMenu();
    closePastimes(*this);
    lightHand();
    offerHint(CardHint);
}

void BalootGameScene::lightHand()
{
    if (const PlayerInfo* me = room_->getMyInfo(); me && room_->playable)
        seatAt(1).hand.light(room_->playable->of(me->hand_cards));
}

void BalootGameScene::showPlay(const CardPlayed& play, Done done)
{
    constexpr float kFlight = 0.4f;
    Seat* seat = seatOf(play.playerId);
    if (!seat)
        return done();
    SoundType::BALOOT_EFFECT(BalootSound::PushCard);
    if (isDoubling())
        closeMenu();
    seat->endTurn();
    trick_->take(seat->hand.giveAway(play.card), seat->viewSeat);
    if (seat->viewSeat == 1) {
        seat->hand.darken();
        explainMore();
    }
    goOnAfter(kFlight, std::move(done));
}

void BalootGameScene::explainMore()
{
    endHint(CardHint);
    switch (room_->getMyInfo()->hand_cards.size()) {
    case 6: return offerHint(FacesHint);
    case 5: return offerHint(VoiceHint);
    case 4: return offerHint(GiftHint);
    case 3: return offerHint(HeadHint);
    default: return;
    }
}

/// Says why a card cannot be played, also above a hint that dims the table.
void BalootGameScene::explainRule(int card)
{
    if (const std::string rule = room_->getRuleAgainst(card); !rule.empty())
        showNotice(rule, GuideController::shown() ? kAboveHintZ : 0);
}

void BalootGameScene::showTrick(const TrickWon& trick, Done done)
{
    constexpr float kGathering = 1;
    Seat* seat = seatOf(trick.playerId);
    if (seat)
        seat->pile.show(seat->player->tricks);
    if (!seat || room_->isReconnection) {
        trick_->clear();
        return done();
    }
    trick_->give(seat->pile.node());
    goOnAfter(kGathering, std::move(done));
}

void BalootGameScene::showWonTricks(const TricksWon& tricks)
{
    if (Seat* seat = seatOf(tricks.playerId))
        seat->pile.show(seat->player->tricks);
}

// ---- The results

void BalootGameScene::showRound(const RoundResult& result, Done done)
{
    closeMenu();
    KW::remove(profile_);
    round_ = add(std::make_unique<RoundResultView>(result, room_->scoresBefore, room_->isMatch, room_->wasKaboot),
                 offline_ ? kOfflineZ + 1 : kRoundZ);
    delayCallBack(round_, RoundResultView::kShown, [this, done] {
        KW::remove(round_);
        showRoom();
        done();
    });
}

void BalootGameScene::clearForResult()
{
    closeMenu();
    KW::remove(offline_);
    buttons_->liftHome(false);
}

void BalootGameScene::showResult(const GameResult& result)
{
    if (isForTournament_)
        return enterHall();
    HttpRpcCode::updatePlayerInfo();
    clearForResult();
    add(std::make_unique<GameResultView>(*room_, result, [this] { enterHall(); }), kResultZ);
}

} // namespace baloot
