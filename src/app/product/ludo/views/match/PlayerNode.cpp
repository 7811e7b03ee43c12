#include "app/product/ludo/views/match/PlayerNode.h"

#include "app/product/ludo/config/LudoConfigHelp.h"
#include "app/product/ludo/views/TolvaneGameScene.h"
#include "app/product/ludo/views/common/GameAnimation.h"
#include "app/product/ludo/views/guide/GuideAnchorTags.h"
#include "app/product/ludo/views/guide/Hints.h"
#include "app/utils/common/Avatars.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/Formats.h"
#include "app/utils/common/KW.h"
#include "app/utils/common/LanguageHandles.h"
#include "app/utils/common/Placeholders.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/common/SideBySide.h"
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

/// Shows a player's face in the ring of their colour, or one of their pieces, if they have no picture.
void showFace(Sprite& ring, const PlayerInfo& player)
{
    constexpr float kSize = 120;
    const BoardPicture::Art& art = BoardPicture::getArt(player.seatId);
    ring.setPicture("#" + art.headRing);
    ring.removeChildren();
    const Vec2 middle{ring.size().width / 2, ring.size().height / 2};
    if (player.getIcon().empty())
        ring.add<Sprite>("#" + art.pieceInBase)->setPosition(middle);
    else
        GlobalLoadHeadHandle(&ring, player.playerId, player.getIcon(), kSize, false, middle);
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
    showPlace(player.ranking);
    helpPartner();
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

void PlayerNode::showPlace(int place, bool isNews)
{
    if (place <= 0 || std::exchange(ranking_, place) == place)
        return;
    const std::vector<Node*> signs = head_.showPlace(place);
    if (isNews && !room().isReconnection && !room().queue.isHurrying() && !room().isOver())
        celebrate(signs);
    refresh();
}

/// Lets the crown land on the head, and then the medal. Whoever plays on this device first reads what they are for.
void PlayerNode::celebrate(const std::vector<Node*>& signs)
{
    constexpr float kAppear = 0.25f, kFlight = 0.4f, kBetween = 0.15f;
    constexpr Vec2 kAbove{0, 70};
    if (rollsHere() && !room().isTeam)
        showPrize();
    const float toRead = title_ ? 0.8f : 0, arc = title_ ? 110 : 0;
    const float large = title_ ? 1.7f * std::min(part("honour").scale(), 1.0f) : 1.3f;
    float pause = toRead;
    for (Node* sign : signs) {
        const bool isFirst = sign == signs.front();
        const Vec2 end = sign->position();
        const Vec2 start = title_ ? sign->parent()->toLocal(middleOf(*title_->find("sign"))) : end + kAbove;
        sign->setPosition(start);
        sign->setScale(0);
        sign->run(sequence(ease(Ease::BackOut, scaleTo(kAppear, isFirst ? large : 0)), wait(pause),
                           together(jumpBy(kFlight, end - start, arc), scaleTo(kFlight, 1))));
        pause += kBetween;
    }
    delayCallBack(this, kAppear + toRead + kFlight, [this] {
        if (title_)
            playLudoEffect(ranking_ == 1 ? "sound/ludo/cheer.mp3" : "sound/ludo/goal.mp3");
        hop(getHead());
    });
}

/// Says which place the player has won, and the prize. Then the player may go to the hall.
void PlayerNode::showPrize()
{
    constexpr float kSmaller = 0.8f;
    const std::vector<long long> prizes = room().getPrizes();
    const bool hasPrize = scene_.isOnline() && ranking_ <= int(prizes.size());
    Node& title = showTitle("PLACE_" + std::to_string(ranking_));
    title.setScale(ranking_ == 1 ? 1 : kSmaller);
    title.find("prize")->setVisible(hasPrize);
    showText(title, "count", hasPrize ? NumberFormatInternational(double(prizes[size_t(ranking_ - 1)])) : "");
    placeSideBySide({title.find("coin"), title.find("count")}, 6);
}

/// Shows a title where the die was. The caller fills the line below it.
Node& PlayerNode::showTitle(const std::string& tip)
{
    constexpr float kWidth = 230;
    KW::remove(title_);
    auto* title = part("honour").add<Puppet>(GameAnimation::fileOf("Place"));
    title_ = title;
    showText(*title, "text", LudoConfigHelp::getTip(tip), kWidth);
    title->setHandler([this](Puppet& done, Puppet::Moment moment, const std::string&) {
        if (moment != Puppet::Moment::Completed)
            return;
        done.remove();
        refresh();
        for (const char* next : {"watching", "btn_shaizi_bg"})
            GlobalPopViewAction(layout_->find(next));
    });
    title->play(1);
    return *title;
}

/// Whoever is home in a team match rolls for the partner: the die lies in the partner's colour, beside the partner's
/// face. If that `isNews`, the two of them read it.
void PlayerNode::helpPartner(bool isNews)
{
    const PlayerInfo* partner =
        room().isTeam && playerModel->isFinish ? room().getPartner(playerModel->playerId) : nullptr;
    if (!partner || partner->isFinish)
        return;
    dice_.setColour(BoardPicture::getArt(partner->seatId).rollButton);
    showFace(part<Sprite>("partner"), *partner);
    part("partner").setVisible(true);
    if (!isNews || room().isReconnection || room().queue.isHurrying())
        return;
    playLudoEffect("sound/ludo/goal.mp3");
    hop(getHead());
    if (!rollsHere() && partner != room().getMyInfo())
        return;
    constexpr float kFace = 0.4f, kWidth = 170;
    Node& title = showTitle("TEAM_HOME");
    showText(title, "count", LudoConfigHelp::getTip(rollsHere() ? "YOU_ROLL_FOR" : "ROLLS_FOR"), kWidth);
    auto* face = title.find<Sprite>("coin");
    showFace(*face, *partner);
    face->setScale(kFace);
    placeSideBySide({title.find("count"), face}, 6);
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
    KW::remove(title_);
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
    KW::remove(title_);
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
    const bool isDone = playerModel && (title_ || room().isDone(*playerModel));
    name_.setVisible(playerModel && hand_.empty() && !isDone);
    dice_.refresh(!isDone && (isOwn() || isTurn()), isTurn(), canRoll(), room().isRollDue());
    if (undo_) {
        undo_->refresh(isTurn(), isDone);
        part("watching").setVisible(isDone && !title_);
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
        const Done end = [this, done] {
            helpPartner(true);
            done();
        };
        if (isHome)
            playHome(move, end);
        else
            end();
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
                callOthersHome();
            done();
        };
        if (move.exp <= 0)
            return end();
        constexpr int kMedalAlone = 2;
        playEffect(
            "ludo_anim_kill_qizi", place, [=](Node& star) { takeExp(star, move.exp, end); }, kMedalAlone);
    });
}

/// Ends a quick match for the other pieces: they leave the board, and hop for joy in their base.
void PlayerNode::callOthersHome()
{
    constexpr float kVanish = 0.15f, kAppear = 0.2f;
    pieces.returnToBase();
    for (int id = 0; id < 4; ++id) {
        CardsNode* piece = pieces.find(id);
        if (!piece || playerModel->pieceSteps[size_t(id)] != RoadType::BASE_STEP)
            continue;
        piece->stopActions(); // only captured pieces fly there
        piece->run(sequence(scaleTo(kVanish, 0), place(BoardPicture::getPos(BoardPicture::getBaseCell(viewSeat, id))),
                            ease(Ease::BackOut, scaleTo(kAppear, 1)), call([piece] { hop(piece); })));
    }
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
