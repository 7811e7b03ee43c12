#include "app/product/yahtzee/views/match/Board.h"

#include "app/MyApp.h"
#include "app/product/yahtzee/config/YahtzeeConfigHelp.h"
#include "app/product/yahtzee/views/common/PetAnimation.h"
#include "app/product/yahtzee/views/common/YahtzeeSound.h"
#include "app/product/yahtzee/views/match/Celebrations.h"
#include "app/product/yahtzee/views/match/MatchMenu.h"
#include "app/product/yahtzee/views/match/RoomTexts.h"
#include "app/product/yahtzee/views/match/Seat.h"
#include "app/product/yahtzee/views/match/SheetTip.h"
#include "app/product/yahtzee/views/match/SkillCard.h"
#include "app/product/yahtzee/views/match/Sky.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/KW.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/models/UserData.h"
#include "app/utils/network/HttpRpcCode.h"
#include "app/utils/views/common/AlertView.h"
#include "app/utils/views/common/Dusk.h"
#include "engine/base/Errors.h"
#include "engine/nodes/Clip.h"
#include "engine/nodes/ColorLayer.h"
#include "engine/nodes/NineSlice.h"
#include "engine/nodes/Sheets.h"

namespace yahtzee {

namespace {

constexpr int kTipZ = 30;

constexpr const char* kSounds[] = {"card-reward",    "click",     "dice-click",    "dice-roll", "five",
                                   "five-score",     "fullhouse", "lost",          "points",    "scoreboard",
                                   "large-straight", "victory",   "small-straight"};

// Seconds
constexpr float kRolled = 0.6f;
constexpr float kLastRoll = 1.5f;
constexpr float kSpecialPet = 3;
constexpr float kByServer = 1;
constexpr float kFlight = 0.4f;
constexpr float kOtherRoll = 2;
constexpr float kAfterBonus = 3;

std::string skinSheet(int skin)
{
    return "yahtzee_sd/yahtzee_dice_skin/" + std::to_string(skin);
}

} // namespace

Board::Board(std::shared_ptr<GameUser> room) : room_(std::move(room)) {}

Board::~Board() = default;

// ---- Building

void Board::onEnter()
{
    for (const char* sound : kSounds)
        loadYahtzeeEffect(sound);
    layout_ = add(Layout::loadLayer("layout/yahtzee/Scene_Yahtzee_Game.csb"));
    for (const char* row : {"seats", "dice", "buttons"})
        GlobalAutoSize(&part(row));
    const bool hasChat = isLive(room_->getKind());
    part("btn_chat").setVisible(hasChat);
    dice_.emplace(*layout_);
    sheet_.emplace(*layout_, *room_);
    buttons_.emplace(*layout_, hasChat);
    dice_->onTouched = [this](int die) { hold(die); };
    dice_->onThrown = [this] { play(YahtzeeSound::diceRoll); };
    sheet_->onTouched = [this](int category) {
        closeTip();
        choose(category);
    };
    buttons_->onRoll = [this] { roll(); };
    buttons_->onPlay = [this] { score(); };
    buttons_->arrange(false);
    buttons_->enable(false, false);
    diamonds_.emplace(*layout_);
    if (room_->getKind() == RoomKind::Stage)
        showSky(*layout_, room_->stage);
    Layout::stretch(part("sky"));
    setUpHeader();
    setUpSigns();
    showTexts();
    listenToRoom();
}

void Board::onExit()
{
    releaseCelebrations();
}

void Board::setUpHeader()
{
    addClickEventListener(&part("btn_back"), [this] { notify(onBack); });
    addClickEventListener(&part("btn_menu"), [this] { openMenu(); });
    addClickEventListener(&part("btn_add"), [this] { notify(onStore); });
    GameEvent::addEventListener(GameEvent::EVENT_CHANGE_LANGUAGE, *this, [this](const Event&) {
        showTexts();
        for (const auto& [id, seat] : seats_)
            if (seat && seat->player)
                seat->show();
    });
}

void Board::showTexts()
{
    constexpr float kChatWidth = 104;
    buttons_->showTexts();
    showText(part("btn_chat"), "ttf", YahtzeeConfigHelp::getTip("CHAT"), kChatWidth);
}

void Board::setUpSigns()
{
    for (int category = Ones; category <= Chance; ++category) {
        Node& sign = sheet_->getSign(category);
        addClickEventListener(
            &sign,
            [this, category, &sign] {
                openTip(sign, "TIP_DICE_ITEM" + std::to_string(category));
                if (sheet_->getBox(category).isClickable)
                    choose(category);
            },
            {}, 1);
    }
    Node& bonus = part("icon_section_honus");
    addClickEventListener(
        &bonus,
        [this, &bonus] {
            constexpr float kDim = 170;
            openTip(bonus, "TIP_DICE_ITEM14");
            if (!tip_)
                return;
            dusk_ = tip_->add(makeBottleWindow(), -1)->add<ColorLayer>(duskOfGame(), 0.0f);
            dusk_->run(fadeTo(0.5f, kDim));
        },
        {}, 1);
    TouchListener anywhere;
    anywhere.began = [this](const Touch&) {
        closeTip();
        return false;
    };
    listenTouch(std::move(anywhere));
}

std::unique_ptr<Clip> Board::makeBottleWindow() const
{
    constexpr float kAround = 30;
    // The bottles fill the left half of this row, in Arabic the right half.
    const Node& row = part("line7");
    auto window = std::make_unique<NineSlice>("#ya_dice_bg.png");
    window->setSize({row.size().width / 2, row.size().height + kAround});
    window->setPosition(
        row.toScreen({row.size().width * (UserData::isArLanguage() ? 0.75f : 0.25f), row.size().height / 2}));
    return std::make_unique<Clip>(std::move(window), 0.5f, true);
}

void Board::listenToRoom()
{
    room_->listen<RoomInfo>(*this, [this](const RoomInfo&) {
        showRoom();
        explainAutoPlay(); // it may have begun while the line was lost
    });
    room_->listen<Rejoined>(*this, [this](const Rejoined&) { showRoom(); });
    room_->listen<Turn>(*this, [this](const Turn&) {
        if (room_->isMyTurn())
            KW::remove(dusk_); // the darkness would hide that the player's turn has begun
        showTurn();
    });
    room_->listen<Roll>(*this, [this](const Roll& roll, Done done) { showRoll(roll, std::move(done)); });
    room_->listen<Holds>(*this, [this](const Holds&) {
        dice_->showHolds(room_->getMyInfo()->held);
        refresh();
    });
    room_->listen<OwnScore>(*this, [this](const OwnScore& score, Done done) {
        if (Seat* me = seatOf(room_->playerId))
            me->stopRing();
        refresh();
        delayCallBack(this, score.isByServer ? kByServer : 0, [=] { showScore(score.turn, done); });
    });
    room_->listen<OtherScore>(*this,
                              [this](const OtherScore& score, Done done) { showOtherScore(score, std::move(done)); });
    room_->listen<AutoPlay>(*this, [this](const AutoPlay& state) {
        if (Seat* seat = seatOf(state.playerId))
            seat->showAutoPlay();
        if (state.playerId == room_->playerId)
            explainAutoPlay();
    });
    room_->listen<PlayerLeft>(*this, [this](const PlayerLeft& departure) {
        if (Seat* seat = seatOf(departure.playerId); seat && seat->player)
            seat->showLeft();
        refreshSeats();
        if (room_->hasLeft)
            showTurn();
    });
    room_->listen<Result>(*this, [this](const Result&) { showTurn(); });
}

void Board::explainAutoPlay()
{
    if (const PlayerInfo* me = room_->getMyInfo(); me && me->autoPlay)
        AlertView::toast(YahtzeeConfigHelp::getTip("YA_AUTO_BEGINS"));
}

void Board::loadSkin(int skin)
{
    if (skins_.insert(skin).second)
        Sheets::use(*this, skinSheet(skin));
}

void Board::refreshSeats()
{
    for (const auto& [id, seat] : seats_)
        if (seat && !seat->player)
            seat->clear();
    for (const auto& [id, each] : room_->roomPlayers) {
        PlayerInfo& player = *room_->getPlayerInfo(id);
        loadSkin(player.skinId);
        if (!seatOf(id)) {
            Seat* seat = part(room_->isMe(player) ? "node_player1" : "node_player2")
                             .add(std::make_unique<Seat>(*room_, player, *layout_));
            seat->onTouched = [this, seat] { notify(onSeatTouched, *seat); };
            seat->part("pet_wt").isClickable = onSeatTouched && !room_->isPet(player);
            seat->onAutoPlayEnded = [this] { notify(onAutoPlayEnded); };
            seats_[id] = seat;
        }
        seatOf(id)->show();
    }
}

Seat* Board::seatOf(long long playerId) const
{
    const auto found = seats_.find(playerId);
    return found == seats_.end() ? nullptr : found->second.get();
}

// ---- The state of the room

void Board::showRoom()
{
    refreshSeats();
    sheet_->show();
    const PlayerInfo* me = room_->getMyInfo();
    hasCelebrated_ = me && me->sheet.hasUpperBonus();
    showTurn();
    explainChallenge();
}

void Board::showTurn()
{
    showDice();
    showRings();
    refresh();
}

void Board::showDice()
{
    isRolling_ = false;
    const PlayerInfo* me = room_->getMyInfo();
    const bool hasDice = me && room_->isMyTurn() && !me->hasScored && !room_->isOver();
    if (hasDice)
        dice_->show(*me, me->skinId);
    else
        dice_->clear();
    if (!hasDice || !areRolled(me->dice))
        sheet_->choose(0);
    if (room_->isMyTurn())
        arrange(hasDice && areRolled(me->dice));
}

void Board::showRings()
{
    if (room_->room_state == 0 || !isLive(room_->getKind()))
        return;
    for (const auto& [id, seat] : seats_) {
        if (!seat || !seat->player)
            continue;
        if (id == room_->operatorId && !seat->player->hasScored && !room_->isOver())
            seat->startRing(room_->queue.waited());
        else
            seat->stopRing();
    }
}

void Board::refresh()
{
    const PlayerInfo* me = room_->getMyInfo();
    if (!me)
        return;
    const bool acts = mayAct();
    buttons_->showRolls(*me);
    buttons_->enable(acts && me->hasRolls() && (!offer_ || offer_->roll), acts && me->mayScore(sheet_->getChoice()));
    for (int die = 0; die < kDice; ++die)
        dice_->setTouchable(die, acts && me->mayHold(die) && (!offer_ || offer_->dice.count(die)));
    for (int category = Ones; category <= Chance; ++category)
        sheet_->setTouchable(category, acts && me->mayScore(category) && (!offer_ || offer_->category == category));
    diamonds_->open(acts && me->mustBuy() && me->leftBoughtRolls() > 0 && !me->hasScored);
}

bool Board::mayAct() const
{
    return !isWatched_ && !isRolling_ && room_->mayAct();
}

void Board::offer(Offer offer)
{
    offer_ = std::move(offer);
    refresh();
}

void Board::letWatch()
{
    isWatched_ = true;
    buttons_->hide();
}

void Board::arrange(bool withPlay)
{
    if (!isWatched_)
        buttons_->arrange(withPlay);
}

void Board::stop()
{
    stopActions();
    isRolling_ = false;
    dice_->stop();
    for (const auto& [id, seat] : seats_)
        if (seat)
            seat->stopRing();
    refresh();
}

void Board::silence()
{
    isSilent_ = true;
    for (const auto& [id, seat] : seats_)
        if (seat)
            seat->silence();
}

void Board::play(void (*sound)()) const
{
    if (!isSilent_)
        sound();
}

void Board::playFlip(const ScoredTurn& turn) const
{
    if (!isSilent_)
        YahtzeeSound::scoreboardFlip(turn.score + turn.extra > 0 ? turn.category : 0);
}

// ---- The player's dice

void Board::showRoll(const Roll& roll, Done done)
{
    if (roll.result == Roll::NoDiamonds) {
        AlertView::toast(YahtzeeConfigHelp::getTip("YA_ALERT_DIAMONDS_INSUFFICIENT"));
        HttpRpcCode::updatePlayerInfo(); // the match still shows more diamonds than the player has
    }
    if (roll.result != Roll::Done)
        return refresh();
    const PlayerInfo& me = *room_->getMyInfo();
    isRolling_ = true;
    sheet_->choose(0);
    arrange(true);
    dice_->showHolds(me.held);
    dice_->roll(me, me.skinId, [this] {
        isRolling_ = false;
        refresh();
    });
    refresh();
    delayCallBack(this, kRolled + (roll.isLast ? kLastRoll : 0) + showLuck(me), std::move(done));
}

/// Celebrates a five of a kind, except in the tutorial. Returns for how many seconds the match waits meanwhile.
float Board::showLuck(const PlayerInfo& me)
{
    Seat* seat = seatOf(me.playerId);
    if (!seat || !isFiveOfAKind(me.dice) || offer_)
        return 0;
    const bool isMagic = me.petId == kElfPrince;
    delayCallBack(this, kRolled, [this, isMagic, seat = Ref<Seat>(seat)] {
        if (!isMagic)
            play(YahtzeeSound::yahtzee);
        if (seat)
            showFiveOfAKind(*layout_, *seat);
    });
    return kRolled + (isMagic ? kSpecialPet : 0);
}

// ---- The points

void Board::showScore(const ScoredTurn& turn, Done done)
{
    const PlayerInfo* me = room_->getMyInfo();
    if (!isCategory(turn.category) || !me)
        return;
    if (sheet_->getChoice() != turn.category)
        sheet_->choose(turn.category, turn.score);
    play(YahtzeeSound::scoreBoard);
    dice_->fly(turn.dice, me->skinId, false, sheet_->placeOf(turn.category, false));
    delayCallBack(this, kFlight, [=] {
        showBanner(*layout_, turn);
        playFlip(turn);
        sheet_->countOwn(turn, [=] { finishScore(turn, done); });
    });
}

void Board::finishScore(const ScoredTurn& turn, Done done)
{
    raisePoints(*layout_, turn.score + turn.extra, sheet_->placeOf(turn.category, false));
    sheet_->showBottles();
    if (Seat* me = seatOf(room_->playerId))
        me->countTotal();
    cheer(turn.category);
    if (turn.bonus > 0)
        delayCallBack(this, kRolled, [this] { celebrateBonus(); });
    delayCallBack(this, turn.bonus > 0 && !isWatched_ ? kAfterBonus : 0, std::move(done));
}

void Board::showOtherScore(const OtherScore& score, Done done)
{
    Seat* seat = seatOf(score.playerId);
    const ScoredTurn& turn = score.turn;
    if (!seat || !seat->player || !isCategory(turn.category))
        return;
    const auto count = [this, turn, seat = Ref<Seat>(seat)] {
        playFlip(turn);
        sheet_->countOther(turn, [this, seat] {
            sheet_->showBottles();
            if (seat)
                seat->countTotal();
        });
    };
    const PlayerInfo* me = room_->getMyInfo();
    if (me && room_->isMyTurn() && !me->hasScored && areRolled(me->dice))
        return count(); // shows no dice of the opponent, since the player has already rolled their own
    const int skin = seat->player->skinId;
    seat->stopRing();
    dice_->rollOther(turn.dice, skin);
    delayCallBack(this, kOtherRoll, [=] {
        play(YahtzeeSound::scoreBoard);
        dice_->fly(turn.dice, skin, true, sheet_->placeOf(turn.category, true));
        cheer(turn.category);
        delayCallBack(this, kFlight, count);
        done(); // the match goes on while the points run up
    });
}

void Board::cheer(int category)
{
    const PlayerInfo* leader = room_->getLeader(category);
    if (Seat* seat = leader ? seatOf(leader->playerId) : nullptr)
        seat->pet()->winAnimation();
}

void Board::celebrateBonus()
{
    if (std::exchange(hasCelebrated_, true))
        return;
    play(YahtzeeSound::shuiPing);
    sheet_->celebrateBottle();
    showBonus(*layout_);
}

// ---- What the player touches

void Board::roll()
{
    closeTip();
    const PlayerInfo& me = *room_->getMyInfo();
    const auto refuse = [](const char* key) { AlertView::toast(YahtzeeConfigHelp::getTip(key)); };
    if (me.areAllHeld())
        return refuse("YA_ALERT_ALLTHECOLORSHAVEBEENLOCKEDUP");
    if (me.mustBuy() && app->userData->getDiamonds() < Side::kRollPrice)
        return refuse("YA_ALERT_DIAMONDS_INSUFFICIENT");
    notify(onRoll);
    refresh();
}

void Board::hold(int die)
{
    closeTip();
    notify(onHold, die);
    dice_->showHolds(room_->getMyInfo()->held);
    refresh();
}

void Board::choose(int category)
{
    const PlayerInfo& me = *room_->getMyInfo();
    if (category == sheet_->getChoice())
        return;
    sheet_->choose(category, me.sheet.getWorth(category, me.dice));
    refresh();
    notify(onChosen);
}

void Board::score()
{
    closeTip();
    notify(onScore, sheet_->getChoice());
    refresh();
}

void Board::openTip(const Node& sign, const std::string& key)
{
    closeTip();
    if (part("mask_bg").visible())
        return;
    KW::remove(layout_->child(SkillCard::kName));
    const Vec2 foot{sign.size().width / 2, 0};
    tip_ = layout_->add(std::make_unique<SheetTip>(YahtzeeConfigHelp::getTip(key), sign, foot), kTipZ);
}

void Board::explainChallenge()
{
    const PlayerInfo *me = room_->getMyInfo(), *opponent = room_->getOpponent();
    if (room_->getKind() != RoomKind::Challenge || !me || !opponent || me->sheet.boxes != ScoreSheet::allOpen())
        return;
    closeTip();
    const Node& pet = *seatOf(opponent->playerId)->pet();
    tip_ = layout_->add(std::make_unique<SheetTip>(laterText(*room_), pet, Vec2{}), kTipZ);
}

void Board::closeTip()
{
    KW::remove(tip_);
}

void Board::openMenu()
{
    layout_->add(std::make_unique<MatchMenu>(part("setting_bg"), [this] { notify(onSettings); }), kTipZ);
}

} // namespace yahtzee
