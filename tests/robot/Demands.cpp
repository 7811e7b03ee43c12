#include "tests/robot/Demands.h"
#include "app/product/baloot/model/Requests.h"
#include "app/product/yahtzee/model/Requests.h"

#include "app/GameIds.h"
#include "app/MyApp.h"
#include "app/Platform.h"
#include "app/utils/common/JsonValues.h"
#include "app/utils/models/UserData.h"
#include "app/utils/network/HttpRpcCode.h"
#include "app/utils/seats/Seats.h"
#include "app/utils/views/common/Loading.h"
#include "app/utils/views/lobby/HallScene.h"
#include "app/utils/views/match/MatchScene.h"
#include "engine/scene/TouchDispatcher.h"
#include "packages/mvc/Cover.h"
#include "tests/robot/Games.h"

#include <algorithm>
#include <set>

namespace robot {

namespace {

// Seconds
constexpr double kRecovery = 25; // for the client to get over a disturbance: it waits 20 for the answer to a request
constexpr double kQuiet = 8;
constexpr double kLight = 6; // until a button for the player's turn lights up: Ludo's pieces may first walk for 5
constexpr double kCover = 1; // for a waiting sign
constexpr double kPurse = 35;
constexpr double kGift = 5;
constexpr double kSeat = 45;
constexpr double kBetweenLooks = 0.2;

/// Requests that only ask, choose or tell something. The client must not repeat any other before it is answered.
const std::set<int> kRepeatable{
    ACT_LOGIN_CODE,
    ACT_UPDATE_PLAYER_BASE_CODE,
    ACT_GET_MYINFO_CODE,
    ACT_LANGUAGE_SETTING,
    ACT_GUIDE_NEXT_CODE,
    ACT_GET_PLAYER_LOGS_CODE,
    ACT_ERROR_COLLECT_CODE,
    ACT_GET_PLAYING_ROOM_INFO_CODE,
    ACT_UPDATE_FIGHT_INFO_CODE,
    ACT_GET_RANKING_CODE,
    baloot::Requests::kGetMatchRanking,
    baloot::Requests::kCountPlayers,
    yahtzee::Requests::kGetChallenges,
    yahtzee::Requests::kRefuseChallenge,
    yahtzee::Requests::kGetReplay,
    yahtzee::Requests::kGetChallengeRecords,
    yahtzee::Requests::kGetRoad,
    yahtzee::Requests::kLookAtItems,
    yahtzee::Requests::kCancelMatching,
};

} // namespace

Demands::Demands(World& world, const Troubles& troubles) : world_(world), troubles_(troubles)
{
    world_.dev.whenAsked = [this](const json& parameter) { hear(parameter); };
    world_.dev.lobby.whenCommanded = [this](int command) {
        ++commands_;
        if (command == PlayedGame::current().giftCommand)
            given_.reset();
    };
    world_.whenGiven = [this] { given_ = world_.time(); };
}

void Demands::begin()
{
    changed_ = pressed_ = lit_ = turn_ = settled_ = seated_ = paid_ = world_.time();
    given_.reset();
    screen_.clear();
    requests_.clear();
}

void Demands::check()
{
    if (!world_.errors.empty())
        throw Fault("an error: " + world_.errors.front().message + "\n" + world_.errors.front().stack);
    if (!doubled_.empty())
        throw Fault(doubled_);
    if (world_.time() - looked_ < kBetweenLooks)
        return;
    looked_ = world_.time();
    checkLife();
    checkTable();
    checkTurn();
    checkPurse();
    checkPayment();
    checkGift();
    checkSeat();
}

void Demands::noteTouch(const std::vector<Target>& targets)
{
    const ViewBase* scene = AppBase::getRunningScene();
    std::string screen = scene ? scene->sceneName : "";
    screen += world_.stage().textTarget() ? " writing" : "";
    for (const Target& target : targets)
        screen += " " + nameOf(*target.node);
    const int asked = std::exchange(asked_, commands_);
    if (std::exchange(screen_, screen) != screen || asked_ != asked)
        changed_ = world_.time();
    notePause(targets);
}

void Demands::notePause(const std::vector<Target>& targets)
{
    if (!targets.empty() || findHint())
        pressed_ = world_.time();
}

bool Demands::isQuiet() const
{
    return world_.time() - changed_ > kQuiet;
}

/// Demands that something can be pressed, and that some touch changes something, though the robot may need a while to
/// find such a touch.
void Demands::checkLife() const
{
    const auto isOver = [this](double since, double patience) {
        return std::min(world_.time() - since, troubles_.calm()) > patience;
    };
    if (isOver(pressed_, kRecovery) || isOver(changed_, 4 * kRecovery))
        throw Fault("no touch changes anything" + std::string(troubles_.order() < 0 ? ", since a line is dead," : "") +
                    " under \"" + nameOfTop() + "\" in " + screen_);
}

void Demands::checkTurn()
{
    const double now = world_.time();
    const auto* match = dynamic_cast<const MatchScene*>(AppBase::getRunningScene());
    const std::shared_ptr<server::Table> table = world_.table();
    if (!match || !match->onStage() || !table || match->room().room_id != table->roomId ||
        !table->awaits(world_.account()->playerId) || match->network_loading || troubles_.order() < kRecovery) {
        lit_ = turn_ = now;
        cover_ = nullptr;
        return;
    }
    std::vector<const Node*> needed = TouchDispatcher::buttonsIn(*Stage::get().scene());
    const auto isOther = [](const Node* button) { return !PlayedGame::current().isForTurn(*button); };
    needed.erase(std::remove_if(needed.begin(), needed.end(), isOther), needed.end());
    if (!needed.empty()) {
        lit_ = now;
        checkCover(*needed.front());
    } else if (now - lit_ > kLight) {
        throw Fault("it is the player's turn, and nothing lights up under \"" + nameOfTop() + "\"");
    } else if (lit_ <= turn_) { // nothing has lit up in this turn yet
        turn_ = now;
    }
}

/// Demands that no waiting sign covers a button that the player's turn needs, and no popup that should have closed when
/// the turn began.
void Demands::checkCover(const Node& needed)
{
    const double now = world_.time();
    Cover* cover = Cover::over(needed);
    if (!cover) {
        cover_ = nullptr;
        return;
    }
    if (cover_.get() != &cover->node())
        covered_ = now;
    cover_ = &cover->node();
    const bool isWait = dynamic_cast<Loading*>(cover) && AppBase::getRunningScene()->network_loading != cover_;
    const bool hasStayed = cover->isPastime() && covered_ <= turn_ + kBetweenLooks;
    const double covered = now - std::max(covered_, turn_);
    if ((isWait && covered > kCover) || (hasStayed && covered > PlayedGame::current().pastime))
        throw Fault("the player's turn is covered by " + nameOfTop());
}

/// Demands that a hall shows as much gold and gems as the player has on the server. If a table pays after the player
/// has left it, the client cannot know before its next request.
void Demands::checkPurse()
{
    const server::Account* player = world_.account();
    const bool isInHall = dynamic_cast<const HallScene*>(AppBase::getRunningScene());
    const Purse has = player ? Purse{player->gold, player->diamonds} : Purse();
    const bool hasAsked = std::exchange(counted_, asks_) != asks_;
    isUntold_ = !hasAsked && (isUntold_ || has != purse_);
    purse_ = has;
    const Purse sees = player ? Purse{app->userData->getGold(), app->userData->getDiamonds()} : Purse();
    if (!isInHall || isUntold_ || sees == has || troubles_.order() < kPurse)
        settled_ = world_.time();
    else if (world_.time() - settled_ > kPurse)
        throw Fault("the player sees " + std::to_string(sees.first) + " gold and " + std::to_string(sees.second) +
                    " gems, and has " + std::to_string(has.first) + " and " + std::to_string(has.second));
}

/// Demands that the player receives what they have paid for. This may take long, since the client waits twice as
/// long each time before it asks again. Special offers are not checked: the client claims one only once the host app
/// has confirmed the payment, which it may never do.
void Demands::checkPayment()
{
    constexpr int kFirstPack = 13;
    const server::Account* player = world_.account();
    if (!player || player->paidProducts.empty() || std::stoi(player->paidProducts.front()) >= kFirstPack)
        paid_ = world_.time();
    else if (const double since = world_.time() - paid_; std::min(since, troubles_.calm()) > since / 2 + 2 * kRecovery)
        throw Fault("the player has paid for product " + player->paidProducts.front() + ", and not received it");
}

void Demands::checkGift()
{
    const bool isInMatch = dynamic_cast<const MatchScene*>(AppBase::getRunningScene());
    if (!isInMatch || !world_.table() || troubles_.order() < kRecovery)
        given_.reset();
    else if (given_ && world_.time() - *given_ > kGift)
        throw Fault("the player has paid for a gift, and the table has not received it");
}

/// Demands that the player's match does not go on for long while they are in a hall. Exceptions are tournaments, and
/// matches that the player has given up: the spy game keeps the seat until its end.
void Demands::checkSeat()
{
    const std::shared_ptr<server::Table> table = world_.table();
    const bool isInHall = dynamic_cast<const HallScene*>(AppBase::getRunningScene());
    const auto isGivenUp = [&] {
        Seat::Place place;
        place.playerId = world_.account()->playerId;
        place.gameId = table->terms.gameId;
        place.key.number = table->roomId;
        return app->seats->hasGivenUp(place);
    };
    if (!isInHall || !table || !table->hasBegun() || table->terms.hid == server::kTournamentHall || isGivenUp() ||
        troubles_.order() < kRecovery)
        seated_ = world_.time();
    else if (world_.time() - seated_ > kSeat)
        throw Fault("the player is in a hall, and a match of hall " + std::to_string(table->terms.hid) + " plays on");
}

/// Demands that the table refuses nothing that the client asks for. Shortly after a disturbance, the client may still
/// ask for what is over.
void Demands::checkTable()
{
    const std::shared_ptr<server::Table> table = world_.table();
    const int refusals = table ? table->refusals() : 0;
    const bool isSame = std::exchange(table_, table).lock() == table;
    if (refusals > std::exchange(refusals_, refusals) && isSame && troubles_.order() > kRecovery)
        throw Fault("the table has refused what the client asked");
}

void Demands::hear(const json& parameter)
{
    constexpr double kGivenUp = 20;
    ++asks_;
    const int number = int(toInteger(parameter, "protocolNo"));
    const std::string fields = toText(parameter, "requestData");
    const double now = world_.time(), late = std::min(world_.dev.trouble.answersLate, kGivenUp);
    const auto before = requests_.find(number);
    if (!kRepeatable.count(number) && before != requests_.end() && before->second.fields == fields &&
        now < before->second.answered)
        doubled_ = "request " + std::to_string(number) + " comes twice: " + fields;
    requests_[number] = {fields, now, now + late};
}

} // namespace robot
