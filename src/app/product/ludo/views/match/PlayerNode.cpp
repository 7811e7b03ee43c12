#include "app/product/ludo/views/match/PlayerNode.h"

#include "app/GlobalFun.h"
#include "app/product/ludo/views/TolvaneGameScene.h"
#include "app/product/ludo/views/common/GameAnimation.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/KW.h"
#include "app/utils/common/LanguageHandles.h"
#include "app/utils/common/Sounds.h"
#include "app/utils/event/SceneEvent.h"
#include "app/utils/views/common/GuideController.h"
#include "engine/nodes/Label.h"
#include "engine/scene/Stage.h"

namespace ludo {

namespace {

constexpr float kTurnSeconds = 20;
constexpr int kSecondsThatTick = 9;
constexpr float kUndoSeconds = 2;
constexpr double kBetweenRolls = 0.2;

/// What somebody says jumps out of his head: above the board from above, below it from below.
Vec2 bubbleStart(int viewSeat)
{
    constexpr float kJump = 100;
    return {0, viewSeat == 2 || viewSeat == 3 ? kJump : -kJump};
}

} // namespace

PlayerNode::PlayerNode(TolvaneGameScene& scene, Node& target, int viewSeat)
    : seatId(viewSeat),
      pieces(scene.room(), scene.grids, scene.part("grid_cont"), viewSeat),
      scene_(scene),
      target_(target),
      head_(target, viewSeat),
      name_(part("name")),
      dice_(target, viewSeat),
      bubble_(scene.part("chat_node_0" + std::to_string(viewSeat)), bubbleStart(viewSeat), viewSeat >= 3)
{
    pieces.onTouched = [this](CardsNode& piece) { onGridClickHandle(piece.id); };
    pieces.onImpassableTouched = [this] { dispatchEvent(SceneEvent::ludo_kill_enter_alert); };
}

GameUser& PlayerNode::room() const
{
    return scene_.room();
}

Node& PlayerNode::part(const char* name) const
{
    return TolvaneGameScene::part(target_, name);
}

// ---- Setting up

void PlayerNode::onEnter()
{
    GlobalFun::load("ludo_hall");
    addClickEventListenerLudo(&part("btn_head_bg"), [this] { onHeadClickHandle(); });
    if (rollsHere())
        dice_.listen([this] { requestTouchRollShaiZiHandle(); });
    if (isOwn() && scene_.isOnline()) {
        setUpUndo();
        auto_ = std::make_unique<AutoSwitch>(part("auto"), [this] {
            dispatchEvent(SceneEvent::request13, {{"state", 0}});
        });
    } else if (!room().isReconnection && (room().room_type == TwoPlayers || room().room_type == FourPlayers)) {
        head_.showMatching();
    }
    GameEvent::addEventListener(GameEvent::EVENT_CHANGE_LANGUAGE, *this, [this](const Event&) { setCaptions(); });
    setCaptions();
    refresh();
}

void PlayerNode::setUpUndo()
{
    undo_ = std::make_unique<UndoOffer>(room(), part("refresh_cont"), scene_.part("pop_up_refresh"));
    undo_->onBuy = [this] {
        isUndoing_ = true;
        refresh();
        dispatchEvent(SceneEvent::request7);
    };
    undo_->onTooExpensive = [this] { scene_.onChargeClickHandle(); };
    undo_->onSwitch = [this](bool on) {
        refresh();
        dispatchEvent(SceneEvent::request15, {{"status", int(on)}});
    };
}

void PlayerNode::setCaptions()
{
    head_.setCaptions();
    if (auto_)
        auto_->setCaptions();
    if (undo_)
        undo_->setCaptions();
}

// ---- The player

void PlayerNode::onShow(PlayerInfo& player)
{
    const bool isNew = playerModel.get() != &player;
    playerModel = &player;
    if (isNew && !room().isReconnection && scene_.isOnline())
        playLudoEffect("sound/ludo/match.mp3");
    if (room().isReconnection && room().operatorId != player.playerId)
        player.hand_cards.clear();

    // Whatever was being played here is part of how things stand now.
    undoPause_.stop();
    head_.ring().clear();
    isTurn_ = mayRoll_ = sixesAreVoid_ = false;

    showBoardInColour();
    head_.show(player, scene_.isTeam());
    GlobalLoadLanguageHandle(&name_, "", true, true);
    showFitting(dynamic_cast<Label&>(name_), player.nickname, name_.size().width);
    pieces.show(player);
    if (player.ranking)
        register_request_18(player.ranking);
    dice_.rest(player.hand_cards);
    if (undo_)
        undo_->close();
    drawHand();
}

/// The board turns with the own player, while everybody keeps his colour.
void PlayerNode::showBoardInColour()
{
    const RoadType::Art& art = RoadType::getArt(playerModel->seatId);
    const std::string seat = std::to_string(seatId);
    GlobalUpdateSpriteFrame(scene_.part("part" + seat).find("golden_road"), art.checkerboardRoadConfig);
    GlobalUpdateSpriteFrame(&scene_.part("golden_zhen_" + seat), art.checkerboardConfig);
    GlobalUpdateSpriteFrame(&scene_.part("half_" + seat), art.halfConfig);
    dice_.setColour(art.shaizi_bg_color);
}

void PlayerNode::register_request_42()
{
    if (!playerModel)
        return;
    head_.ring().clear();
    if (room().isPrivateRoom() && room().room_state == 0) {
        playerModel = nullptr;
        return addInviteButton();
    }
    if (!room().isPrivateRoom() && scene_.isOnline())
        playLudoEffect("sound/ludo/huythoat.mp3");
    head_.showLeft();
    pieces.returnToBase();
    drawHand();
}

void PlayerNode::addInviteButton()
{
    if (!room().isPrivateRoom() || room().room_state != 0)
        return;
    pieces.clear();
    head_.clear();
    head_.showInvitation([this] {
        if (room().room_state == 0)
            dispatchEvent(SceneEvent::ludo_invite_friends_alert);
    });
    refresh();
}

void PlayerNode::onIsGameStartHandle()
{
    head_.removeInvitation();
    target_.setVisible(playerModel || !room().isPrivateRoom());
}

void PlayerNode::register_request_18(int place)
{
    if (place <= 0 || std::exchange(ranking_, place) == place)
        return;
    head_.showPlace(place);
    refresh();
}

// ---- What the players say

void PlayerNode::setMessage(const ChatMessage& message)
{
    constexpr float kPause = 0.2f;
    delayCallBack(this, kPause, [=] { bubble_.show(message, isOwn()); });
}

void PlayerNode::onHeadClickHandle()
{
    if (playerModel && !playerModel->isOffLine)
        scene_.onHeadClickHandle(*playerModel);
}

void PlayerNode::onStopActions()
{
    if (undo_)
        undo_->close();
    undoPause_.stop();
    head_.ring().pause();
    pieces.stopActions();
    pieces.setMovable({});
    isTurn_ = mayRoll_ = false;
    onRollErrorHandle();
    refresh();
}

// ---- The turn

/// While somebody else plays there is time to learn what the buttons are for, one in a turn.
void PlayerNode::offerHints()
{
    constexpr int kProfileHint = 74;
    constexpr int kHints[] = {kProfileHint, 0, 77, 78, 79};
    ++turns_;
    if (seatId != 3 || turns_ > int(std::size(kHints)))
        return;
    const int hint = kHints[turns_ - 1];
    if (hint && !(hint == kProfileHint && scene_.hasOpenPanel()))
        GuideController::offerStage(hint);
}

void PlayerNode::updateRunning(bool isCanRoll)
{
    burnSixes();
    offerHints();
    isTurn_ = true;
    mayRoll_ = isCanRoll || !room().isReconnection; // only who comes back can be past his roll
    isUndoing_ = false;
    if (undo_)
        undo_->startTurn();
    if (playerModel)
        onProgressHandle_20(std::exchange(playerModel->progress_time, 0));
    refresh();
    onMoment(Moment::TurnBegins);
}

void PlayerNode::clearRunning()
{
    scene_.removeLudoSelectView();
    undoPause_.stop();
    if (undo_)
        undo_->close();
    isTurn_ = mayRoll_ = sixesAreVoid_ = false;
    head_.ring().clear();
    pieces.setMovable({});
    if (playerModel)
        playerModel->hand_cards.clear();
    if (dice_.isTumbling())
        onRollErrorHandle();
    drawHand();
}

void PlayerNode::onProgressHandle_20(double secondsLeft)
{
    if (!scene_.isOnline() || scene_.isOver())
        return;
    head_.ring().start(secondsLeft > 0 ? float(secondsLeft) : kTurnSeconds, kTurnSeconds, [this](int left) {
        if (isOwn() && left <= kSecondsThatTick)
            playLudoEffect("sound/ludo/last_sec.mp3");
    });
}

void PlayerNode::refresh()
{
    const bool holdsDice = playerModel && !playerModel->hand_cards.empty();
    const bool isRanked = ranking_ > 0;
    name_.setVisible(playerModel && !holdsDice && !isRanked);
    dice_.refresh(!isRanked && (isOwn() || isTurn_), isTurn_, canRoll());
    if (undo_)
        undo_->refresh(isTurn_, isRanked);
    if (auto_)
        auto_->setVisible(auto_state_ && !holdsDice && !isRanked);
}

// ---- Dice

void PlayerNode::requestTouchRollShaiZiHandle()
{
    const double now = Stage::get().time();
    if (!playerModel || room().operatorId != playerModel->playerId || !canRoll() ||
        (lastRoll_ >= 0 && now - lastRoll_ < kBetweenRolls))
        return;
    lastRoll_ = now;
    burnSixes();
    mayRoll_ = false;
    if (undo_)
        undo_->close();
    refresh();
    dice_.tumble();
    dispatchEvent(SceneEvent::request3);
}

void PlayerNode::onRollErrorHandle()
{
    dice_.rest(playerModel ? playerModel->hand_cards : std::vector<int>());
}

void PlayerNode::register_request_4(const Roll& roll, Done done)
{
    if (!playerModel)
        return done();
    if (roll.is_refresh_cards) {
        sixesAreVoid_ = false;
        if (!playerModel->hand_cards.empty())
            playerModel->hand_cards.pop_back();
        drawHand();
    }
    burnSixes();
    mayRoll_ = isUndoing_ = false;
    refresh();
    dice_.land(roll.random_num, [this, roll, done] { onDieLanded(roll, done); });
}

void PlayerNode::onDieLanded(const Roll& roll, const Done& done)
{
    if (!playerModel)
        return done();
    playerModel->addHandCards(roll.random_num);
    sixesAreVoid_ = roll.is_can_roll;
    mayRoll_ = roll.random_num == 6 && !roll.is_can_roll && roll.can_roll_count.value_or(1) > 0;
    drawHand();
    awaitUndo();
    onMoment(Moment::DieLanded);
    done();
}

/// For a moment the roll can be taken back. Only then it counts.
void PlayerNode::awaitUndo()
{
    auto keepRoll = [this] {
        burnSixes();
        onProgressHandle_20();
        reportNoChoice();
    };
    undoPause_.stop();
    if (undo_)
        undo_->open(auto_state_, keepRoll);
    else if (scene_.isOnline())
        undoPause_ = delayCallBack(this, kUndoSeconds, keepRoll);
    else
        keepRoll();
}

void PlayerNode::burnSixes()
{
    undoPause_.stop();
    if (!std::exchange(sixesAreVoid_, false) || !playerModel)
        return;
    playerModel->burnSixes();
    drawHand();
}

/// Whose pieces this player moves: his partner's, once his own are home.
PlayerInfo* PlayerNode::mover() const
{
    PlayerInfo* partner =
        room().isTeamModel && playerModel->isFinish ? room().getTeamPlayer(playerModel->playerId) : nullptr;
    return partner ? partner : playerModel.get();
}

/// The server need not wait for a choice that the player does not have.
void PlayerNode::reportNoChoice()
{
    if (!isOwn() || !isTurn_ || mayRoll_ || auto_state_ || !scene_.isOnline())
        return;
    if (room().getBoard().getAllMoves(mover()->seatId, playerModel->hand_cards).size() < 2)
        dispatchEvent(SceneEvent::ludo_done_complete, {{"playerId", playerModel->playerId}});
}

void PlayerNode::register_request_8(int refreshCount)
{
    playerModel->refresh_count = refreshCount;
    pieces.setMovable({});
    refresh();
}

void PlayerNode::oncancelPayCoinAndGold()
{
    burnSixes();
    isUndoing_ = false;
    refresh();
    reportNoChoice();
}

void PlayerNode::reduceHandCards(int value)
{
    burnSixes();
    if (undo_)
        undo_->close(); // what has been played stays
    if (!playerModel)
        return;
    playerModel->reduceHandCards(value);
    if (playerModel->hand_cards.empty())
        clearRunning();
    else
        drawHand();
}

void PlayerNode::drawHand()
{
    dice_.showHand(playerModel ? playerModel->hand_cards : std::vector<int>());
    refresh();
}

// ---- Choosing a piece

/// Whoever throws the dice moves the pieces, be they his own or his partner's.
bool PlayerNode::choosesHere() const
{
    return !scene_.isOnline() || room().isOpenOperator();
}

void PlayerNode::register_request_10(const Pieces& movable)
{
    const PlayerInfo* thrower = room().getOperatorPlayer();
    const PlayerNode* throwerSeat = thrower ? scene_.seatOf(thrower->playerId) : nullptr;
    if (!playerModel || !throwerSeat || throwerSeat->isAutoPlay())
        return pieces.setMovable({});
    pieces.setMovable(movable, choosesHere());
    if (movable.size() != 1 || !choosesHere())
        return;
    const Pieces unit = playerModel->getOverlapDices(movable[0]);
    const std::vector<int> values = room().getBoard().getValues(playerModel->seatId, unit, thrower->hand_cards);
    if (values.size() > 1)
        openSelectCardHandle(movable[0], values);
}

/// Auto-play has ended in the middle of the turn.
void PlayerNode::relight()
{
    if (!playerModel || !isTurn_ || mayRoll_ || playerModel->hand_cards.empty())
        return;
    const PlayerInfo* owner = mover();
    if (PlayerNode* seat = scene_.seatOf(owner->playerId))
        seat->register_request_10(
            room().getBoard().getPlayerCanMoveChesses(owner->seatId, playerModel->hand_cards).pieces());
}

void PlayerNode::onGridClickHandle(int piece)
{
    const PlayerInfo* thrower = room().getOperatorPlayer();
    if (!playerModel || !thrower || !choosesHere())
        return;
    const Pieces unit = playerModel->getOverlapDices(piece);
    const std::vector<int> values = room().getBoard().getValues(playerModel->seatId, unit, thrower->hand_cards);
    if (values.size() == 1)
        sendRequest5(piece, values[0]);
    else if (values.size() > 1)
        openSelectCardHandle(piece, values);
}

void PlayerNode::openSelectCardHandle(int piece, const std::vector<int>& values)
{
    scene_.openLudoSelectView(pieces.getScreenPosition(piece), values, seatId,
                              [this, piece](int value) { sendRequest5(piece, value); });
    onMoment(Moment::PickerOpened);
}

void PlayerNode::sendRequest5(int piece, int value)
{
    if (!playerModel)
        return;
    pieces.setMovable({}); // the server would refuse a second move
    onMoment(Moment::MoveSent);
    const json move{playerModel->playerId, playerModel->getOverlapDices(piece), value};
    dispatchEvent(SceneEvent::request5, {{"args", move}});
}

// ---- Moving

void PlayerNode::register_request_6(const MoveRow& move, Done done)
{
    scene_.removeLudoSelectView();
    if (!playerModel || move.dicesList.empty() || !pieces.find(move.dicesList[0]))
        return done();
    const bool isHome = move.dicesList.size() == 1 && move.cur_step == RoadType::MAX_STEP;
    pieces.move(move, [this, move, isHome, done] {
        if (move.dicesList.size() == 1)
            onMoment(Moment::PieceMoved);
        if (!scene_.checkCurStep(*playerModel, move))
            return; // the scene is getting back in step, and drops what it was playing
        if (isHome)
            playHome(move, done);
        else
            done();
    });
}

void PlayerNode::playHome(const MoveRow& move, const Done& done)
{
    playLudoEffect("sound/ludo/firework.mp3");
    playEffect("ludo_anim_firework_12", pieces.getScreenPosition(move.dicesList[0]), [=](Node& firework) {
        const Vec2 place = firework.position();
        firework.remove();
        auto end = [=] {
            if (move.isFinish && room().getMode() == Quick) {
                pieces.returnToBase();
                drawHand();
            }
            done();
        };
        if (move.add_exp <= 0)
            return end();
        playEffect("ludo_anim_kill_qizi", place, [=](Node& star) { takeExp(star, move.add_exp, end); });
    });
}

void PlayerNode::register_request_killing(PlayerNode& killer, const Pieces& captured, int exp, Done done)
{
    if (captured.empty())
        return done();
    playLudoEffect("sound/ludo/kill_alter.mp3");
    playEffect("ludo_anim_kill_qizi", pieces.getScreenPosition(captured[0]), [this, &killer, exp, done](Node& star) {
        if (exp > 0)
            return killer.takeExp(star, exp, done);
        star.remove();
        onMoment(Moment::PieceCaptured);
        done();
    });
    pieces.sendBack(captured);
}

/// Each effect has a node of its own, which `onComplete` removes.
void PlayerNode::playEffect(const std::string& name, Vec2 place, std::function<void(Node&)> onComplete)
{
    auto* effect = add<Node>();
    effect->setPosition(place);
    GameAnimation::cartoon(effect, RoadType::getCartoon(name).name, nullptr,
                           [effect, onComplete](Puppet&) { onComplete(*effect); });
}

/// The experience flies to the head of who has won it.
void PlayerNode::takeExp(Node& effect, int exp, const Done& done)
{
    constexpr float kSpeed = 500, kLongest = 0.5f;
    const Vec2 head = getHeadPosition();
    const float seconds = std::min(effect.position().distance(head) / kSpeed, kLongest);
    effect.run(sequence(together(::moveTo(seconds, head), scaleTo(seconds, 0)), call([this, exp, head, done] {
                            if (isOwn()) {
                                auto* label = add<Label>("+" + std::to_string(exp) + "EXP", 28);
                                label->setBold(true);
                                label->setOutline(Color::black(), 1);
                                label->setShadow(Color::black(), {0, -2});
                                label->setPosition(head);
                                label->run(sequence(moveBy(0.5f, {0, 100}), fadeOut(0.5f), removeSelf()));
                            }
                            done();
                        }),
                        removeSelf()));
}

// ---- Auto-play

void PlayerNode::register_request_14(std::optional<bool> autoPlay)
{
    auto_state_ = autoPlay.value_or(auto_state_);
    if (auto_)
        auto_->set(auto_state_);
    refresh();
    if (auto_state_)
        pieces.setMovable({});
    else if (isOwn())
        relight();
}

} // namespace ludo
