#include "app/product/yahtzee/views/TutorialScene.h"

#include "app/MyApp.h"
#include "app/product/yahtzee/config/YahtzeeConfigHelp.h"
#include "app/product/yahtzee/model/Account.h"
#include "app/product/yahtzee/views/common/PetAnimation.h"
#include "app/product/yahtzee/views/guide/YahtzeeGuide.h"
#include "app/product/yahtzee/views/match/Board.h"
#include "app/product/yahtzee/views/match/Seat.h"
#include "app/product/yahtzee/views/result/ResultLayer.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/KW.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/models/UserData.h"
#include "app/utils/network/Claims.h"
#include "app/utils/views/common/Dusk.h"
#include "app/utils/views/common/PopUpBase.h"
#include "app/utils/views/guide/GuideText.h"
#include "engine/base/Random.h"
#include "engine/nodes/Clip.h"
#include "engine/nodes/ColorLayer.h"
#include "engine/nodes/Sheets.h"
#include "engine/nodes/Sprite.h"
#include "engine/scene/Places.h"
#include "engine/scene/Stage.h"
#include "engine/ui/Button.h"
#include "packages/mvc/Cover.h"

namespace yahtzee {

namespace {

/// The drawing order of the hints on the board: below the tips that explain the signs of the sheet.
constexpr int kHintZ = 29;
enum { kVeilZ = 60, kLessonEndZ = 100 };

// Times, in seconds
constexpr float kLanded = 0.8f, kBetweenTurns = 2, kFlight = 2.5f;

constexpr const char* kTalk = "YA_GUID_GAME_DIALOGUE";

struct ScriptedRoll {
    Dice dice;
    /// The dice to hold before the next roll.
    std::set<int> held;
    std::string words;
};
struct Round {
    std::vector<ScriptedRoll> rolls;
    int category;
    /// The numbers of the texts that show before and after the player has chosen the category.
    std::string offered, chosen;
};
const Round kRounds[] = {
    {{{{5, 3, 2, 5, 1}, {0, 3}, "1"}, {{5, 5, 1, 5, 5}, {1, 4}, ""}, {{5, 5, 5, 5, 5}, {}, ""}}, FiveOfAKind, "2", ""},
    {{{{1, 1, 1, 1, 1}, {}, ""}}, LargeStraight, "", "3"},
    {{{{6, 6, 3, 6, 1}, {0, 1, 3}, ""}, {{6, 6, 1, 6, 3}, {}, ""}, {{6, 6, 6, 6, 4}, {}, ""}}, Sixes, "", ""},
};

RoomInfo makeRoom()
{
    RoomInfo info;
    info.room_id = 1;
    info.hid = CampaignHall;
    info.stage = 0;
    info.state = 1;
    const UserData& account = *app->userData;
    PlayerRow me, other;
    me.playerId = account.playerId;
    me.aid = account.aid;
    me.nickname = account.nickname;
    me.icon = account.accountIcon;
    me.seat = 1;
    me.petId = account.of<Account>().petId;
    me.skinId = account.of<Account>().skinId;
    other.seat = 2;
    if (const PveStage* stage = YahtzeeConfigHelp::getPveRealmInfoById(0)) {
        other.petId = stage->petId;
        other.aid = other.playerId = stage->petId;
        other.skinId = stage->skinId;
    }
    info.players = {me, other};
    return info;
}

ScoredTurn scoreOf(ScoreSheet sheet, int category, const Dice& dice)
{
    sheet.fill(category, dice);
    sheet.addUp();
    const int extra = sheet.getExtra(category);
    return {category, sheet.getScore(category) - extra, sheet.total, sheet.bonus, extra, dice};
}

/// Calls `place` now, and again whenever the window has changed its size and the board has its new place.
void keepPlaced(Node& node, const std::function<void()>& place)
{
    place();
    node.whenScreenChanges([=, &node] { Stage::get().later(whileAlive(&node, place)); });
}

} // namespace

TutorialScene::TutorialScene()
    : ViewBase("YahtzeeGameScene"),
      room_(std::make_shared<GameUser>(app->userData->playerId, app->userData->aid, app->userData->sessionId))
{
    hear(makeRoom());
}

template <class Message> void TutorialScene::hear(const Message& message)
{
    room_->dataDispatch(Message::command, Entries::write(message));
}

void TutorialScene::then(float seconds, std::function<void()> next)
{
    room_->queue.push([=](const EventQueue::Done&) { delayCallBack(this, seconds, next); });
}

void TutorialScene::onEnter()
{
    Sheets::use(*this, "yahtzee_sd/yahtzee_guide");
    board_ = add(std::make_unique<Board>(room_));
    board_->onRoll = [this] { roll(); };
    board_->onHold = [this](int die) {
        room_->toggle(die);
        offerDice();
    };
    board_->onChosen = [this] {
        removeHints();
        point(board_->buttons().getPlay(), true);
        say(kRounds[round_].chosen);
    };
    board_->onScore = [this](int category) { score(category); };
    hints_ = board_->part("mask_bg").parent()->add(std::make_unique<Node>(), kHintZ);
    hints_->setName("hints");
    for (const char* name : {"btn_back", "btn_menu", "diamonds_bg"})
        board_->part(name).setVisible(false);
    board_->showRoom();
    startRound();
}

// ---- A round

void TutorialScene::startRound()
{
    roll_ = 0;
    hear(Turn{room_->playerId});
    offerRoll();
}

void TutorialScene::offerRoll()
{
    removeHints();
    board_->offer({true});
    point(board_->buttons().getRoll(), true);
}

void TutorialScene::roll()
{
    removeHints();
    board_->offer({});
    Roll roll;
    roll.dice = kRounds[round_].rolls[roll_].dice;
    roll.usedFreeRolls = int(roll_) + 1;
    hear(roll);
    then(kLanded, [this] {
        say(kRounds[round_].rolls[roll_].words);
        offerDice();
    });
}

void TutorialScene::offerDice()
{
    const std::vector<ScriptedRoll>& rolls = kRounds[round_].rolls;
    std::set<int> left;
    for (int die : rolls[roll_].held)
        if (!room_->getMyInfo()->isHeld(die))
            left.insert(die);
    removeArrows();
    board_->offer({false, left});
    for (int die : left)
        shake(board_->dice().getBox(die));
    if (!left.empty())
        return;
    if (++roll_ < rolls.size())
        offerRoll();
    else
        offerCategory();
}

void TutorialScene::offerCategory()
{
    removeHints();
    const int category = kRounds[round_].category;
    board_->offer({false, {}, category});
    shake(board_->sheet().getBox(category));
    say(kRounds[round_].offered);
}

void TutorialScene::score(int category)
{
    removeHints();
    board_->offer({});
    const PlayerInfo& me = *room_->getMyInfo();
    hear(OwnScore{0, scoreOf(me.sheet, category, me.dice)});
    then(kBetweenTurns, [this] {
        if (++round_ < std::size(kRounds))
            playOpponent();
        else
            showBottle();
    });
}

void TutorialScene::playOpponent()
{
    const PlayerInfo& opponent = *room_->getOpponent();
    Dice dice;
    for (int& face : dice)
        face = Random::whole(1, 6);
    int best = 0;
    for (int category = Ones; category <= Chance; ++category)
        if (opponent.sheet.isOpen(category) &&
            (!best || opponent.sheet.getWorth(category, dice) > opponent.sheet.getWorth(best, dice)))
            best = category;
    hear(Turn{opponent.playerId});
    hear(OtherScore{opponent.playerId, scoreOf(opponent.sheet, best, dice)});
    then(kBetweenTurns, [this] { startRoundSoon(); });
}

void TutorialScene::startRoundSoon()
{
    constexpr float kOften = 0.2f;
    if (Cover::isAnyOpen())
        delayCallBack(this, kOften, [this] { startRoundSoon(); });
    else
        startRound();
}

// ---- The last words

void TutorialScene::showBottle()
{
    constexpr float kDim = 150;
    Node* dim = hints_->add(std::make_unique<Node>());
    keepPlaced(*dim, [=] {
        dim->removeChildren();
        dim->add(board_->makeBottleWindow())->add<ColorLayer>(duskOfGame(), kDim);
    });
    say("5");
    awaitTouch([this, dim = Ref<Node>(dim)] {
        KW::remove(dim);
        showThreat();
    });
}

void TutorialScene::showThreat()
{
    say("6", room_->getOpponent()->petId);
    awaitTouch([this] { flee(); });
}

void TutorialScene::flee()
{
    removeHints();
    Claims::claimLessonPrize();
    YahtzeeGuide::endFirstMatch();
    say("4");
    if (const Seat* opponent = board_->seatOf(room_->getOpponent()->playerId))
        opponent->pet()->run(
            moveBy(kFlight, {UserData::isArLanguage() ? -Stage::get().size().width : Stage::get().size().width, 0}));
    delayCallBack(this, kFlight, [this] { showResult(); });
}

void TutorialScene::showResult()
{
    removeHints();
    board_->silence();
    hear(Result{room_->playerId});
    auto* result = add(std::make_unique<ResultLayer>(*room_), kLessonEndZ);
    result->onConfirm = [] {
        GameEntryArgs args;
        args.isUpdate = true;
        app->enterHall(args);
    };
}

// ---- Hints

void TutorialScene::say(const std::string& number, int petId)
{
    constexpr int kVexo = 5001;
    constexpr float kHeight = 0.57f, kPetHeight = 10;
    if (number.empty())
        return;
    KW::remove(words_);
    words_ = hints_->add(Layout::loadNode("layout/yahtzee/Node_Yahtzee_Guide.csb"), 1);
    const Size screen = Stage::get().size();
    words_->setPosition(screen.width / 2, screen.height * kHeight);
    showText(*words_, "ttf", YahtzeeConfigHelp::getTip(kTalk + number));
    Node* stand = words_->find("pet_wt");
    auto* pet = stand->add<PetAnimation>(petId ? petId : kVexo);
    pet->setPosition(stand->size().width / 2, kPetHeight);
    pet->standByAnimation();
    words_->setScale(0);
    words_->run(ease(Ease::BounceOut, scaleTo(1, std::min(1.0f, screen.width / 720))));
}

void TutorialScene::point(Node& target, bool fromAbove)
{
    constexpr float kScale = 0.75f, kAbove = 36, kBelow = 28, kBob = 10;
    auto* arrow = hints_->add(std::make_unique<Sprite>("#ya_guide_arrow.png"));
    arrow->setScale(kScale);
    arrow->setFlip(false, fromAbove);
    keepPlaced(*arrow, [=, &target] {
        const Vec2 middle = middleOf(target);
        // Half the target's height, measured along the target, which may be turned
        const float half = middle.distance(target.toScreen({target.size().width / 2, 0}));
        arrow->setPosition(middle + Vec2{0, fromAbove ? half + kAbove : -half - kBelow});
    });
    arrow->run(forever(sequence(moveBy(0.5f, {0, -kBob}), moveBy(0.5f, {0, kBob}))));
    arrows_.push_back(arrow);
}

void TutorialScene::removeHints()
{
    KW::remove(words_);
    removeArrows();
}

void TutorialScene::removeArrows()
{
    for (const Ref<Node>& arrow : arrows_)
        KW::remove(arrow);
    arrows_.clear();
    for (auto& [node, shake] : shaking_) {
        shake.stop();
        node->setRotation(0);
    }
    shaking_.clear();
}

void TutorialScene::shake(Node& target)
{
    constexpr float kSwing = 0.08f, kAngle = 15;
    point(target, false);
    shaking_.emplace_back(&target, target.run(forever(sequence(rotateTo(kSwing, kAngle), rotateTo(kSwing, 0),
                                                               rotateTo(kSwing, -kAngle), rotateTo(kSwing, 0)))));
}

void TutorialScene::awaitTouch(std::function<void()> next)
{
    board_->closeTip(); // the veil keeps away the touch that would close it
    addTapSign(*words_);
    Node* veil = add(std::make_unique<Node>(), kVeilZ);
    TouchListener listener;
    listener.began = [](const Touch&) { return true; };
    listener.keeps = [](Vec2) { return true; };
    listener.ended = [veil, next = std::move(next)](const Touch&) {
        veil->remove();
        next();
    };
    veil->listenTouch(std::move(listener));
}

} // namespace yahtzee
