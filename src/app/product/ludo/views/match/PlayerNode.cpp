#include "app/product/ludo/views/match/PlayerNode.h"

#include "app/GlobalFun.h"
#include "app/product/ludo/views/TolvaneGameScene.h"
#include "app/product/ludo/views/common/GameAnimation.h"
#include "app/product/ludo/views/guide/GuideController.h"
#include "app/product/ludo/views/match/GiftFloat.h"
#include "app/utils/common/Avatars.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/KW.h"
#include "app/utils/common/LanguageHandles.h"
#include "app/utils/common/Sounds.h"
#include "app/utils/common/TextTools.h"
#include "app/utils/event/SceneEvent.h"
#include "engine/nodes/Clip.h"
#include "engine/nodes/Label.h"
#include "engine/scene/Stage.h"
#include "engine/ui/CheckBox.h"

namespace ludo {

namespace {

constexpr float kTurnSeconds = 20;
constexpr int kSecondsThatTick = 9;
constexpr float kUndoSeconds = 2;
constexpr double kBetweenRolls = 0.2;
constexpr int kNameBytes = 10;
constexpr int kUndoHint = 76;
constexpr float kHeadSize = 120;

const Color kWaiting{127, 127, 127};

Vec2 middleOf(const Node& node)
{
    return {node.size().width / 2, node.size().height / 2};
}

void bob(Node& pointer, float height)
{
    pointer.run(forever(sequence(moveBy(0.6f, {0, height}), moveBy(0.4f, {0, -height}))));
}

/// Shows its children in the shape of a head.
Clip* addHeadMask(Node& frame)
{
    auto shape = std::make_unique<Sprite>("#ludo_gh_base_bg.png");
    shape->setScale(1.05f);
    auto* mask = frame.add<Clip>(std::move(shape));
    mask->setPosition(middleOf(frame));
    return mask;
}

} // namespace

PlayerNode::PlayerNode(TolvaneGameScene& scene, Node& target, int viewSeat)
    : seatId(viewSeat),
      pieces(scene.room(), scene.grids, scene.part("grid_cont"), viewSeat),
      scene_(scene),
      target_(target),
      rollButton_(&part("btn_shaizi_bg")),
      name_(&part("name")),
      bubble_(scene.part("chat_node_0" + std::to_string(viewSeat)), viewSeat)
{
    Node& head = part("btn_head_bg_win");
    turnRing_ = head.add<TurnRing>("#" + RoadType::getArt(viewSeat).headCircleLightConfig);
    turnRing_->setPosition(middleOf(head));
    pieces.onTouched = [this](CardsNode& piece) { onGridClickHandle(piece); };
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
    part("side_bar").setVisible(false);
    part("getout").setVisible(false);
    part("team").setVisible(false);
    name_->setVisible(false);
    GlobalUpdateSpriteFrame(rollButton_, RoadType::getArt(seatId).shaizi_bg_color);
    GameAnimation::defaultShaiZi(newDie(), 0);
    addClickEventListenerLudo(&part("btn_head_bg"), [this] { onHeadClickHandle(); });
    if (rollsHere()) {
        bob(part("side_bar"), 14);
        addClickEventListenerLudo(
            rollButton_, [this] { requestTouchRollShaiZiHandle(); }, "", 0.9f);
    }
    if (isOwn() && scene_.isOnline()) {
        setUpUndo();
        setUpAutoPlay();
    } else {
        showMatching();
    }
    GameEvent::addEventListener(GameEvent::EVENT_CHANGE_LANGUAGE, *this, [this](const Event&) { setCaptions(); });
    setCaptions();
    refresh();
}

void PlayerNode::setUpUndo()
{
    undo_ = std::make_unique<UndoOffer>(room(), part("refresh_cont"), scene_.part("pop_up_refresh"));
    undo_->onBuy = [this] {
        mayRoll_ = false;
        refresh();
        GuideController::endStage(kUndoHint);
        dispatchEvent(SceneEvent::request7);
    };
    undo_->onTooExpensive = [this] { scene_.onChargeClickHandle(); };
    undo_->onSwitch = [this](bool on) { dispatchEvent(SceneEvent::request15, {{"status", int(on)}}); };
}

void PlayerNode::setUpAutoPlay()
{
    autoPanel_ = &part("auto");
    auto* box = autoPanel_->find<CheckBox>("btn_ck");
    spinner_ = autoPanel_->add<Sprite>("#ludo_com_ck_progress.png");
    spinner_->setPosition(box->position());
    spinner_->run(forever(rotateBy(1, 360)));
    bob(*autoPanel_->find("side_bar"), 10);
    auto playMyself = [this] {
        spinner_->setVisible(true);
        dispatchEvent(SceneEvent::request13, {{"state", 0}});
    };
    box->onChange = [playMyself](bool) { playMyself(); };
    addClickEventListenerLudo(autoPanel_, [box, playMyself] {
        box->setTicked(!box->ticked());
        playMyself();
    });
}

void PlayerNode::setCaptions()
{
    GlobalLoadLanguageHandle(part("getout").find("ttf"), "LEFT", false, true);
    if (autoPanel_)
        GlobalLoadLanguageHandle(autoPanel_->find("ttf"), "AUTO", false, true);
    if (undo_)
        undo_->setCaptions();
}

/// Heads pass by while somebody is being looked for.
void PlayerNode::showMatching()
{
    if (room().isReconnection || (room().room_type != TwoPlayers && room().room_type != FourPlayers))
        return;
    Clip* mask = addHeadMask(part("btn_head_bg"));
    auto* strip = mask->add<Sprite>("#ludo_gh_matching_strip.png");
    strip->setAnchor({0.5f, 1});
    strip->run(forever(sequence(place({0, 60}), ::moveTo(1, {0, 540}))));
    matching_ = mask;
}

// ---- The player

void PlayerNode::onShow(PlayerInfo& player)
{
    const bool isNew = playerModel.get() != &player;
    playerModel = &player;
    KW::remove(invite_);
    KW::remove(matching_);
    if (isNew && !room().isReconnection && scene_.isOnline())
        playLudoEffect("sound/ludo/match.mp3");
    if (room().isReconnection && room().operatorId != player.playerId)
        player.hand_cards.clear();

    // Whatever was being played here is part of how things stand now.
    undoPause_.stop();
    turnRing_->clear();
    isTurn_ = mayRoll_ = sixesAreVoid_ = false;
    part("getout").setVisible(false);
    darkNode(&part("btn_head_bg"), false);

    refreshSeatColor();
    showHead();
    showTeam();
    name_->setVisible(true);
    GlobalLoadLanguageHandle(name_, tab_cutText(player.nickname, kNameBytes), true, true);
    pieces.show(player);
    if (player.ranking)
        register_request_18(player.ranking);
    onRollErrorHandle();
    if (undo_)
        undo_->startTurn();
    drawHand();
}

void PlayerNode::refreshSeatColor()
{
    const RoadType::Art& art = RoadType::getArt(playerModel->seatId);
    const std::string seat = std::to_string(seatId);
    GlobalUpdateSpriteFrame(rollButton_, art.shaizi_bg_color);
    GlobalUpdateSpriteFrame(&part("btn_head_bg_win"), art.headCircleConfig);
    GlobalUpdateSpriteFrame(scene_.part("part" + seat).find("golden_road"), art.checkerboardRoadConfig);
    GlobalUpdateSpriteFrame(&scene_.part("golden_zhen_" + seat), art.checkerboardConfig);
    GlobalUpdateSpriteFrame(&scene_.part("half_" + seat), art.halfConfig);
    turnRing_->setPicture("#" + art.headCircleLightConfig);
}

void PlayerNode::showHead()
{
    constexpr const char* kMask = "mask";
    Node& frame = part("btn_head_bg");
    Node* mask = frame.child(kMask);
    if (!mask) {
        mask = addHeadMask(frame);
        mask->setName(kMask);
    }
    GlobalLoadHeadHandle(mask, playerModel->playerId, playerModel->getIcon(), kHeadSize);
}

void PlayerNode::showTeam()
{
    Node& team = part("team");
    team.setVisible(scene_.isTeam());
    team.find<Label>("ttf")->setText(playerModel->seatId % 2 ? "A" : "B");
}

void PlayerNode::register_request_42()
{
    if (!playerModel)
        return;
    const bool isBeforeMatch = room().isPrivateRoom() && room().room_state == 0;
    turnRing_->clear();
    if (isBeforeMatch) {
        pieces.clear();
        playerModel = nullptr;
        part("team").setVisible(false);
        KW::remove(part("btn_head_bg").child("mask"));
        addInviteButton();
        return refresh();
    }
    if (!room().isPrivateRoom() && scene_.isOnline())
        playLudoEffect("sound/ludo/huythoat.mp3");
    darkNode(&part("btn_head_bg"));
    part("getout").setVisible(true);
    pieces.returnToBase();
    drawHand();
}

void PlayerNode::addInviteButton()
{
    if (!room().isPrivateRoom() || room().room_state != 0)
        return;
    KW::remove(invite_);
    auto* button = part("btn_head_bg").add<Sprite>("#icon_invite.png");
    button->setPosition(middleOf(part("btn_head_bg")));
    addClickEventListenerLudo(button, [this] {
        if (room().room_state == 0)
            dispatchEvent(SceneEvent::ludo_invite_friends_alert);
    });
    invite_ = button;
}

void PlayerNode::onIsGameStartHandle()
{
    KW::remove(invite_);
    target_.setVisible(playerModel || !room().isPrivateRoom());
}

void PlayerNode::register_request_18(int place)
{
    if (place <= 0 || std::exchange(ranking_, place) == place)
        return;
    Node& head = part("btn_head_bg_win");
    const Size size = head.size();
    if (place == 1)
        head.add<Sprite>("#ludo_gh_rank1_crown.png")->setPosition(size.width / 2, size.height);
    if (place <= 3) {
        auto* mark = head.add<Sprite>("#ludo_gh_rank" + std::to_string(place) + ".png");
        mark->setPosition(seatId <= 2 ? size.width : 0, size.height / 2);
    }
    refresh();
}

// ---- What the players say and give

void PlayerNode::setMessage(const ChatMessage& message)
{
    constexpr float kPause = 0.2f;
    delayCallBack(this, kPause, [=] { bubble_.show(message, isOwn()); });
}

void PlayerNode::doConstAnimationHandle(int value, int count)
{
    if (const long long flowers = (long long)value * count)
        add(std::make_unique<GiftFloat>(toLocal(getHeadPosition()), flowers), 10);
}

void PlayerNode::onHeadClickHandle()
{
    if (playerModel)
        scene_.onHeadClickHandle(*playerModel);
}

Vec2 PlayerNode::getHeadPosition() const
{
    const Node& head = part("btn_head_bg");
    return head.toScreen(middleOf(head));
}

void PlayerNode::onStopActions()
{
    if (undo_)
        undo_->close();
    undoPause_.stop();
    turnRing_->pause();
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
    mayRoll_ = isCanRoll;
    if (undo_)
        undo_->startTurn();
    if (playerModel)
        onProgressHandle_20(std::exchange(playerModel->progress_time, 0));
    refresh();
}

void PlayerNode::clearRunning()
{
    scene_.removeLudoSelectView();
    undoPause_.stop();
    if (undo_)
        undo_->close();
    isTurn_ = mayRoll_ = sixesAreVoid_ = false;
    turnRing_->clear();
    pieces.setMovable({});
    if (playerModel)
        playerModel->hand_cards.clear();
    if (isRolling_)
        onRollErrorHandle();
    drawHand();
}

void PlayerNode::onProgressHandle_20(double secondsLeft)
{
    if (!scene_.isOnline() || scene_.isOver())
        return;
    turnRing_->start(secondsLeft > 0 ? float(secondsLeft) : kTurnSeconds, kTurnSeconds, [this](int left) {
        if (isOwn() && left <= kSecondsThatTick)
            playLudoEffect("sound/ludo/last_sec.mp3");
    });
}

void PlayerNode::refresh()
{
    const bool holdsDice = playerModel && !playerModel->hand_cards.empty();
    const bool isRanked = ranking_ > 0;
    const Color color = isTurn_ ? Color::white() : kWaiting;

    name_->setVisible(playerModel && !holdsDice && !isRanked);
    rollButton_->setVisible(!isRanked && (isOwn() || isTurn_));
    rollButton_->setColor(color);
    rollButton_->isTouched = canRoll() && rollsHere();
    part("icon_shaizi_cont").setVisible(rollButton_->visible());
    if (die_)
        die_->setColor(color);
    part("side_bar").setVisible(canRoll() && rollsHere() && !isRanked);
    if (undo_)
        undo_->refresh(isTurn_, isRanked);
    if (!autoPanel_)
        return;
    const bool showsAuto = auto_state_ && scene_.isOnline() && !holdsDice && !isRanked;
    autoPanel_->setVisible(showsAuto);
    name_->setVisible(name_->visible() && !showsAuto);
}

// ---- Dice

void PlayerNode::requestTouchRollShaiZiHandle()
{
    const double now = Stage::get().time();
    if (!playerModel || room().operatorId != playerModel->playerId || !canRoll() ||
        (lastRoll_ >= 0 && now - lastRoll_ < kBetweenRolls))
        return;
    lastRoll_ = now;
    playLudoEffect("sound/ludo/dice_roll.mp3");
    burnSixes();
    mayRoll_ = false;
    if (undo_)
        undo_->close();
    refresh();
    isRolling_ = scene_.isOnline();
    if (isRolling_)
        GameAnimation::shaiziAuto(newDie());
    dispatchEvent(SceneEvent::request3);
}

Sprite& PlayerNode::newDie()
{
    KW::remove(die_);
    die_ = part("icon_shaizi_cont").add<Sprite>("#dice0.png");
    die_->setColor(isTurn_ ? Color::white() : kWaiting);
    return *die_;
}

void PlayerNode::onRollErrorHandle()
{
    isRolling_ = false;
    const bool isEmpty = !playerModel || playerModel->hand_cards.empty();
    GameAnimation::defaultShaiZi(newDie(), isEmpty ? 0 : playerModel->hand_cards.back());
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
    mayRoll_ = false;
    refresh();
    if (!isRolling_) // the own tap has made the sound already
        playLudoEffect("sound/ludo/dice_roll.mp3");
    Sprite& die = isRolling_ ? *die_ : newDie();
    isRolling_ = false;
    GameAnimation::shaizi(die, roll.random_num, [this, roll, done] { onDieLanded(roll, done); });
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
    if (undo_ && turns_ > 1)
        GuideController::offerStage(kUndoHint);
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
    mayRoll_ = isTurn_ && playerModel && !playerModel->hand_cards.empty() && playerModel->hand_cards.back() == 6;
    refresh();
    reportNoChoice();
}

void PlayerNode::reduceHandCards(int value)
{
    burnSixes();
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
    Node& hand = part("shaizi_cont");
    hand.removeChildren();
    int place = 0;
    if (playerModel)
        for (int value : playerModel->hand_cards)
            hand.add<Sprite>("#dice" + std::to_string(value) + ".png")
                ->setPosition(RoadType::getHandPos(seatId, ++place));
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
    const CardsNode* piece = pieces.find(movable[0]);
    const Pieces unit = playerModel->getOverlapDices(movable[0]);
    const std::vector<int> values = room().getBoard().getValues(playerModel->seatId, unit, thrower->hand_cards);
    if (piece && values.size() > 1)
        openSelectCardHandle(*piece, values);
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

void PlayerNode::onGridClickHandle(CardsNode& piece)
{
    const PlayerInfo* thrower = room().getOperatorPlayer();
    if (!playerModel || !thrower || !choosesHere())
        return;
    const Pieces unit = playerModel->getOverlapDices(piece.id);
    const std::vector<int> values = room().getBoard().getValues(playerModel->seatId, unit, thrower->hand_cards);
    if (values.size() == 1)
        sendRequest5(piece, values[0]);
    else if (values.size() > 1)
        openSelectCardHandle(piece, values);
}

void PlayerNode::openSelectCardHandle(const CardsNode& piece, const std::vector<int>& values)
{
    scene_.openLudoSelectView(pieces.getScreenPosition(piece.id), values, seatId, [this, id = piece.id](int value) {
        if (const CardsNode* piece = pieces.find(id))
            sendRequest5(*piece, value);
    });
}

void PlayerNode::sendRequest5(const CardsNode& piece, int value)
{
    pieces.setMovable({}); // the server would refuse a second move
    const json move{playerModel->playerId, playerModel->getOverlapDices(piece.id), value};
    dispatchEvent(SceneEvent::request5, {{"args", move}});
}

// ---- Moving

void PlayerNode::register_request_6(const MoveRow& move, Done done)
{
    scene_.removeLudoSelectView();
    if (!playerModel || move.dicesList.empty())
        return done();
    const bool isHome = move.dicesList.size() == 1 && move.cur_step == RoadType::MAX_STEP;
    pieces.move(move, [this, move, isHome, done] {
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
    playEffect("ludo_anim_kill_qizi", pieces.getScreenPosition(captured[0]), [&killer, exp, done](Node& star) {
        if (exp > 0)
            return killer.takeExp(star, exp, done);
        star.remove();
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
    if (autoPanel_) {
        autoPanel_->find<CheckBox>("btn_ck")->setTicked(auto_state_);
        spinner_->setVisible(false);
    }
    refresh();
    if (auto_state_)
        pieces.setMovable({});
    else if (isOwn())
        relight();
}

} // namespace ludo
