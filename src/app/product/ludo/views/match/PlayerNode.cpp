#include "app/product/ludo/views/match/PlayerNode.h"

#include "app/product/ludo/config/LudoConfigHelp.h"
#include "app/product/ludo/views/TolvaneGameScene.h"
#include "app/product/ludo/views/common/GameAnimation.h"
#include "app/product/ludo/views/guide/GuideAnchorTags.h"
#include "app/product/ludo/views/guide/Hints.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/KW.h"
#include "app/utils/common/LanguageHandles.h"
#include "app/utils/common/Placeholders.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/common/Sounds.h"
#include "app/utils/views/common/Pastimes.h"
#include "app/utils/views/guide/GuideController.h"
#include "engine/nodes/Label.h"
#include "engine/scene/Places.h"
#include "engine/scene/Stage.h"

#include <algorithm>
#include <cmath>
#include <set>

namespace ludo {

namespace {

constexpr float kTurnSeconds = 20;
constexpr int kSecondsThatTick = 9;
constexpr float kUndoSeconds = 2;
constexpr double kBetweenRolls = 0.2;

Vec2 bubbleStart(int viewSeat)
{
    constexpr float kJump = 100;
    return {0, viewSeat == 2 || viewSeat == 3 ? kJump : -kJump};
}

/// Counts the players for whom a match without teams goes on. In teams, nobody has a place before all is decided.
int countPlaying(const GameUser& room)
{
    int playing = 0;
    for (const auto& [viewSeat, player] : room.getRoomPlayers())
        playing += !room.isTeam && player->ranking == 0 && !player->isOffLine;
    return playing;
}

} // namespace

PlayerNode::PlayerNode(TolvaneGameScene& scene, Node& target, int viewSeat)
    : LayoutParts(target),
      viewSeat(viewSeat),
      pieces(scene.room(), scene.grids, scene.part("grid_cont"), viewSeat),
      scene_(scene),
      head_(target, viewSeat),
      name_(part("name")),
      dice_(target, viewSeat),
      title_(part("title"),
             [this] {
                 refresh();
                 for (const char* next : {"watching", "btn_shaizi_bg"})
                     GlobalPopViewAction(layout_->find(next));
             }),
      bubble_(scene.part("chat_node_0" + std::to_string(viewSeat)), bubbleStart(viewSeat), viewSeat >= 3)
{
    pieces.onTouched = [this](CardsNode& piece) {
        if (takesTouch(piece.tag()))
            onPieceTouched(piece.id);
    };
    pieces.onImpassableTouched = [this] { scene_.explainBarrier(); };
}

GameUser& PlayerNode::room() const
{
    return scene_.room();
}

void PlayerNode::onEnter()
{
    addClickEventListener(&part("btn_head_bg"), [this] { onHead(); });
    if (rollsHere())
        dice_.listen([this] {
            if (takesTouch(GuideAnchorTags::Dice))
                rollDice();
        });
    if (isOwn() && scene_.isOnline()) {
        setUpUndo();
        auto_ = std::make_unique<AutoSwitch>(part("auto"), [this] { room().ask(AskAutoPlay{}); });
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
        dice_.tumble();
        room().ask(AskUndo{});
        scene_.offerPieces();
    };
    undo_->onTooExpensive = [this] { scene_.onChargeClickHandle(); };
    undo_->onSwitch = [this] { refresh(); };
    addClickEventListener(&part("btn_hall"), [this] { scene_.onMenuItemClick("exit"); });
    undo_->onHint = [this](int hint) {
        constexpr int kBest = 6;
        if (hand_.back() != kBest) // the hint speaks of undoing a bad roll
            scene_.offerHint(hint);
    };
}

void PlayerNode::setCaptions()
{
    head_.setCaptions();
    if (auto_)
        auto_->setCaptions();
    if (!undo_)
        return;
    undo_->setCaptions();
    showText(*layout_, "others", LudoConfigHelp::getTip("OTHERS_PLAY_ON"));
    showText(*layout_, "btn_hall", LudoConfigHelp::getTip("LOBBY"), 150);
}

// ---- Who sits here

void PlayerNode::show(const PlayerInfo& player)
{
    if (playerModel.get() != &player) {
        if (!room().isReconnection && scene_.isOnline())
            playLudoEffect("sound/ludo/match.mp3");
        stop();
        head_.ring().clear();
        playerModel = &player;
    }
    layout_->setVisible(true);
    head_.show(player, room().isTeam);
    GlobalLoadLanguageHandle(&name_, "", true, true);
    showFitting(dynamic_cast<Label&>(name_), player.nickname, name_.size().width);
    pieces.show(player);
    head_.showPlace(player.ranking);
    if (const PlayerInfo* partner = room().getHelpedPartner(player))
        dice_.showPartner(*partner);
    showHand();
    if (!dice_.isTumbling() && !isLanding_)
        restDie();
    if (player.isOffLine)
        showLeft();
}

void PlayerNode::showColour(int absoluteSeat)
{
    const BoardPicture::Art& art = BoardPicture::getArt(absoluteSeat);
    const std::string seat = std::to_string(viewSeat);
    GlobalUpdateSpriteFrame(scene_.part("part" + seat).find("golden_road"), art.homeColumn);
    GlobalUpdateSpriteFrame(&scene_.part("golden_zhen_" + seat), art.yard);
    GlobalUpdateSpriteFrame(&scene_.part("half_" + seat), art.quarter);
    dice_.setColour(art.rollButton);
    head_.setColour(art.headRing, art.turnRing);
}

void PlayerNode::showLeft()
{
    head_.ring().clear();
    head_.showLeft();
    pieces.returnToBase();
    showHand();
}

void PlayerNode::showInvitation()
{
    pieces.clear();
    head_.ring().clear();
    head_.clear();
    head_.showInvitation([this] { scene_.inviteFriends(); });
    showHand();
}

void PlayerNode::removeInvitation()
{
    head_.removeInvitation();
    layout_->setVisible(playerModel || !room().isPrivateRoom());
}

bool PlayerNode::isNews() const
{
    return !room().isReconnection && !room().queue.isHurrying() && !room().isOver();
}

void PlayerNode::awardPlace(int place)
{
    if (!head_.showPlace(place) || !isNews() || countPlaying(room()) < 2) // the result is about to follow
        return;
    if (!rollsHere())
        return hop(getHead());
    const std::vector<long long> prizes = room().getPrizes();
    title_.showPlace(place, scene_.isOnline() && place <= int(prizes.size()) ? prizes[size_t(place - 1)] : 0);
    head_.fetchSigns([this, place] {
        playLudoEffect(place == 1 ? "sound/ludo/cheer.mp3" : "sound/ludo/goal.mp3");
        hop(getHead());
    });
}

void PlayerNode::comeHome()
{
    const PlayerInfo* partner = playerModel ? room().getHelpedPartner(*playerModel) : nullptr;
    if (!partner || partner->isFinish || !dice_.showPartner(*partner) || !isNews())
        return;
    playLudoEffect("sound/ludo/goal.mp3");
    hop(getHead());
    if (rollsHere() || partner == room().getMyInfo())
        title_.showHome(*partner);
    refresh();
}

// ---- Chat and profile

void PlayerNode::setMessage(const ChatMessage& message)
{
    constexpr float kPause = 0.2f;
    delayCallBack(this, kPause, [=] { bubble_.show(message, isOwn()); });
}

void PlayerNode::onHead()
{
    if (playerModel && !playerModel->isOffLine)
        scene_.openProfile(*playerModel);
}

// ---- The turn

void PlayerNode::stop()
{
    endUndo();
    head_.ring().pause();
    pieces.setMovable({});
    if (playerModel)
        pieces.show(*playerModel);
    isLanding_ = false;
    title_.remove();
    restDie();
    refresh();
}

/// Offers a hint in most of the first five turns of the player opposite, since the player then has time to read it.
/// Closes the hint when the player's own turn begins: it would swallow the touch that rolls.
void PlayerNode::offerHints()
{
    constexpr int kHints[] = {HeadHint, 0, VoiceHint, FacesHint, InfoHint};
    ++turns_;
    if (viewSeat == 1 && !GuideController::isLearning())
        for (int hint : kHints)
            if (hint)
                GuideController::endStage(hint);
    if (viewSeat != 3 || turns_ > int(std::size(kHints)))
        return;
    const int hint = kHints[turns_ - 1];
    if (hint)
        scene_.offerHint(hint);
}

void PlayerNode::beginTurn()
{
    offerHints();
    endUndo();
    if (undo_)
        undo_->startTurn();
    const double full = room().turnSeconds > 0 ? room().turnSeconds : kTurnSeconds;
    startClock(std::max(std::round(full - room().queue.waited()), 1.0)); // the turn began when this message arrived
    showHand();
    if (!room().mayRoll) { // the dice of this turn have been rolled already
        scene_.offerPieces();
        reportNoChoice();
    }
    onMoment(Moment::TurnBegins);
}

void PlayerNode::endTurn()
{
    scene_.closePicker();
    endUndo();
    head_.ring().clear();
    pieces.setMovable({});
    isLanding_ = false;
    showHand();
    if (dice_.isTumbling())
        restDie();
}

void PlayerNode::startClock(double secondsLeft)
{
    if (!scene_.isOnline() || room().isOver())
        return;
    const auto tick = [this] {
        if (isOwn())
            playLudoEffect("sound/ludo/last_sec.mp3");
    };
    const auto onSecond = [this, tick, isFirst = true](int left) mutable {
        if (left > kSecondsThatTick)
            return;
        if (std::exchange(isFirst, false) && isOwn() && !isAutoPlay())
            closePastimesInTime(scene_);
        if (left > 0)
            tick();
    };
    head_.ring().start(secondsLeft > 0 ? float(secondsLeft) : kTurnSeconds, kTurnSeconds, onSecond, tick);
}

bool PlayerNode::isTurn() const
{
    return playerModel && room().isTurnOf(playerModel->playerId);
}

void PlayerNode::refresh()
{
    if (isTurn() && room().isRollDue())
        title_.remove(); // the die is needed
    const bool isDone = playerModel && (title_.isShowing() || room().isDone(*playerModel));
    name_.setVisible(playerModel && hand_.empty() && !isDone);
    dice_.refresh(!isDone && (isOwn() || isTurn()), isTurn(), canRoll(), room().isRollDue());
    if (undo_) {
        undo_->refresh(isTurn(), isDone);
        part("watching").setVisible(isDone && !title_.isShowing() && countPlaying(room()) > 0);
    }
    if (auto_)
        auto_->setVisible(isAutoPlay() && hand_.empty() && !isDone);
}

// ---- Dice

bool PlayerNode::canRoll() const
{
    return isTurn() && room().mayRoll && !room().awaitsAnswer() && !isLanding_ && !isAutoPlay() && rollsHere();
}

void PlayerNode::rollDice()
{
    const double now = Stage::get().time();
    if (!canRoll() || (lastRoll_ >= 0 && now - lastRoll_ < kBetweenRolls))
        return;
    lastRoll_ = now;
    endUndo();
    showHand();
    dice_.tumble();
    onMoment(Moment::RollSent);
    room().ask(AskRoll{});
    refresh();
}

void PlayerNode::restDie()
{
    dice_.rest(hand_);
}

void PlayerNode::playRoll(const Roll& roll, Done done)
{
    endUndo();
    KW::remove(brokenSixes_); // an undo has made them count again
    if (roll.replacesLast && !hand_.empty())
        hand_.pop_back();
    dice_.showHand(hand_);
    isLanding_ = true;
    refresh();
    dice_.land(roll.value, [this, roll, done] { onDieLanded(roll, done); });
}

void PlayerNode::onDieLanded(const Roll& roll, const Done& done)
{
    isLanding_ = false;
    hand_.push_back(roll.value);
    dice_.showHand(hand_);
    if (roll.isThirdSix && playerModel)
        breakSixes();
    refresh();
    awaitUndo();
    onMoment(Moment::DieLanded);
    done();
}

/// Shows that three sixes in a row are void, though an undo may still bring them back.
void PlayerNode::breakSixes()
{
    constexpr float kWidth = 160, kTextWidth = 140;
    dice_.showHand(playerModel->hand);
    playLudoEffect("sound/ludo/three_sixes.mp3");
    const Vec2 hand = middleOf(name_);
    auto* effect = add<Puppet>(GameAnimation::fileOf("ThreeSixes"));
    brokenSixes_ = effect;
    effect->setPosition(std::clamp(hand.x, kWidth / 2, Stage::get().size().width - kWidth / 2), hand.y);
    effect->removeWhenOver();
    showText(*effect, "text", LudoConfigHelp::getTip("THREE_SIXES"), kTextWidth);
    effect->play(1);
}

void PlayerNode::awaitUndo()
{
    endUndo();
    if (undo_)
        undo_->open(isAutoPlay(), [this] { settleRoll(); });
    else
        undoPause_ = delayCallBack(this, kUndoSeconds, [this] { settleRoll(); });
}

void PlayerNode::endUndo()
{
    undoPause_.stop();
    if (undo_)
        undo_->close();
}

void PlayerNode::settleRoll()
{
    showHand();
    if (dice_.isTumbling())
        restDie(); // the undo has been refused
    startClock();
    reportNoChoice();
}

void PlayerNode::reportNoChoice()
{
    if (!isOwn() || !scene_.isOnline() || isAutoPlay() || !room().hasNoChoice())
        return;
    room().ask(NoChoice{room().playerId});
    scene_.offerPieces();
}

void PlayerNode::showUsedDice()
{
    endUndo();
    if (playerModel && playerModel->hand.empty())
        return endTurn();
    showHand();
    if (dice_.isTumbling())
        restDie(); // the server has moved a piece before the player's undo arrived
}

void PlayerNode::showHand()
{
    hand_ = playerModel ? playerModel->hand : std::vector<int>();
    dice_.showHand(hand_);
    refresh();
}

// ---- Choosing a piece

/// Whether the move is chosen on this device. Whoever throws the dice moves the pieces, also those of their partner.
bool PlayerNode::choosesHere() const
{
    return !scene_.isOnline() || room().isThrower();
}

void PlayerNode::offerPieces()
{
    const PlayerInfo* thrower = room().getThrower();
    const MovablePieces& movable = room().movable;
    const bool mayMove = playerModel && movable.playerId == playerModel->playerId && thrower && !thrower->isAutoPlay &&
                         !room().awaitsAnswer();
    pieces.setMovable(mayMove ? movable.pieces : Pieces(), choosesHere());
    refresh();
    if (!mayMove || movable.pieces.size() != 1 || !choosesHere())
        return;
    if (const std::vector<int> values = getValues(movable.pieces[0]); values.size() > 1)
        openPicker(movable.pieces[0], values);
}

/// Returns the values by which the piece, or its pair, may move. If the client's own rules find none, returns all
/// values that are not used yet, since the server has said that the piece can move.
std::vector<int> PlayerNode::getValues(int piece) const
{
    const PlayerInfo* thrower = room().getThrower();
    if (!playerModel || !thrower)
        return {};
    const std::vector<int> values =
        room().getBoard().getValues(playerModel->seatId, playerModel->getUnit(piece), thrower->hand);
    const std::set<int> all(thrower->hand.begin(), thrower->hand.end());
    return values.empty() ? std::vector<int>(all.begin(), all.end()) : values;
}

void PlayerNode::onPieceTouched(int piece)
{
    const std::vector<int> values = choosesHere() ? getValues(piece) : std::vector<int>();
    if (values.size() == 1)
        movePiece(piece, values[0]);
    else if (values.size() > 1)
        openPicker(piece, values);
}

void PlayerNode::openPicker(int piece, const std::vector<int>& values)
{
    const auto place = [seat = Ref<PlayerNode>(this), piece, last = Vec2{}]() mutable {
        return last = seat ? seat->pieces.getScreenPosition(piece) : last;
    };
    scene_.openPicker(place, values, playerModel->seatId, [this, piece](int value) { movePiece(piece, value); });
    onMoment(Moment::PickerOpened);
}

void PlayerNode::movePiece(int piece, int value)
{
    if (!playerModel || room().awaitsAnswer())
        return;
    const Pieces chosen = playerModel->getUnit(piece);
    pieces.setMovable(chosen, false); // the piece stays lit until it walks, but cannot be chosen again
    endUndo();
    onMoment(Moment::MoveSent);
    room().ask(AskMove{playerModel->playerId, chosen, value});
}

// ---- Moving

void PlayerNode::playMove(const MoveRow& move, Done done)
{
    scene_.closePicker();
    if (!playerModel || move.pieces.empty() || !pieces.find(move.pieces[0]))
        return done();
    const bool isHome = move.pieces.size() == 1 && move.step == RoadType::MAX_STEP;
    pieces.move(move, [this, move, isHome, done] {
        if (move.pieces.size() == 1)
            onMoment(Moment::PieceMoved);
        if (isHome)
            playHome(move, done);
        else
            done();
    });
}

void PlayerNode::playHome(const MoveRow& move, const Done& done)
{
    playLudoEffect("sound/ludo/firework.mp3");
    playEffect("ludo_anim_firework_12", pieces.getScreenPosition(move.pieces[0]), [=](Node& firework) {
        const Vec2 place = firework.position();
        firework.remove();
        auto end = [=] {
            if (room().getMode() == Quick)
                pieces.returnToBase();
            done();
        };
        if (move.exp <= 0)
            return end();
        constexpr int kMedalAlone = 2;
        playEffect(
            "ludo_anim_kill_qizi", place, [=](Node& star) { takeExp(star, move.exp, end); }, kMedalAlone);
    });
}

void PlayerNode::playCapture(PlayerNode& killer, const Pieces& captured, int exp, Done done)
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

/// Plays an effect on a node of its own, which `onComplete` has to remove.
void PlayerNode::playEffect(const std::string& name, Vec2 place, std::function<void(Node&)> onComplete, int movement)
{
    auto* effect = add<Node>();
    effect->setPosition(place);
    GameAnimation::cartoon(
        effect, name, nullptr, [effect, onComplete](Puppet&) { onComplete(*effect); }, movement);
}

void PlayerNode::takeExp(Node& effect, int exp, const Done& done)
{
    constexpr float kSpeed = 500, kLongest = 0.5f;
    const Vec2 head = getHeadPosition();
    const float seconds = std::min(effect.position().distance(head) / kSpeed, kLongest);
    effect.run(sequence(together(::moveTo(seconds, head), scaleTo(seconds, 0)), call([this, exp, head, done] {
                            if (isOwn()) {
                                auto* label = add<Label>(fillMarkers(LudoConfigHelp::getTip("LUDO_EXP_WON"),
                                                                     {{"value", std::to_string(exp)}}),
                                                         28);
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

void PlayerNode::showAutoPlay()
{
    if (auto_)
        auto_->set(isAutoPlay());
    refresh();
    if (undo_ && !undo_->isOpen())
        reportNoChoice(); // the server may have rolled for the player, and left them no choice
}

} // namespace ludo
