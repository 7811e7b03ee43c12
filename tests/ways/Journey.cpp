#include "tests/ways/Journey.h"

#include "app/GameIds.h"
#include "app/HostNews.h"
#include "app/MyApp.h"
#include "app/Platform.h"
#include "app/utils/models/BaseUser.h"
#include "packages/mvc/AppBase.h"
#include "server/lobby/Halls.h"

namespace ways {

namespace {

using robot::Visit;

constexpr const char* kName = "layla";

Visit::Device deviceFor(Exit exit)
{
    return exit == Exit::Invitation || exit == Exit::Window ? Visit::Desktop : Visit::Android;
}

std::string lastOf(const std::string& names)
{
    return names.substr(names.rfind(' ') + 1);
}

int otherFriendsHall(int gameId)
{
    return gameId == GAME_SPY_ID ? server::kDiceFriendsHall : server::kSpyQuickHall;
}

/// Returns another game for the player to open. From the spy game, the player goes to draw-and-guess, where they get a
/// seat as soon as it opens.
int otherThan(int gameId)
{
    if (gameId == GAME_SPY_ID)
        return GAME_GUESS_ID;
    return gameId == GAME_BALOOT_ID ? GAME_LUDO_ID : GAME_BALOOT_ID;
}

} // namespace

Journey::Journey(const Way& way) : way_(way)
{
    world_.isMoody = false;
    world_.dev.lobby.isStrange = false;
    world_.dev.lobby.sendsGuests = false;
    world_.dev.lobby.logsTables = getenv("TRAFFIC");
    world_.dev.trouble.eachWay = way.line == Line::Slow ? 1 : 0;
    for (const auto& [game, maker] : server::Table::makers())
        world_.letKnow(kName, game);
    account_ = &world_.dev.lobby.accounts().back();
    truth_.emplace(world_, *account_);
    player_.whileTimePasses = [this] { lookAround(); };
}

std::string Journey::go()
{
    constexpr double kAfterwards = 40, kSilenceIsNoticed = 45;
    try {
        come();
        leave();
        goOn();
    } catch (const NoWay& obstacle) {
        const auto table = account_->table.lock();
        const bool isLedBack = table && truth_->sees(*table) && (hasLeft_ || table->hasBegun());
        if (!isLedBack)
            return obstacle.what();
    }
    awaitNetwork();
    player_.wait(kAfterwards + (way_.line == Line::Dead ? kSilenceIsNoticed : 0));
    const auto table = account_->table.lock();
    if (calledTo_ && (!table || (table->roomId != calledTo_ && !table->hasBegun())))
        return "the player does not get to the friend who has called";
    return truth_->fault(player_.hasAgreed() || way_.then == Then::GivesUp ? stake_ : 0);
}

// ---- The player, and the others

void Journey::come()
{
    const Place& place = way_.place;
    if (place.friendsHall)
        room_ = friends_.openTable(place.friendsHall);
    open(place.gameId, room_);
    goTo(place.wayIn);
    const auto waits = [this] { return account_->table.lock() && truth_->fault().empty(); };
    if (!player_.waitFor(waits))
        throw NoWay("the player does not get there");
    stake_ = account_->table.lock()->terms.ante;
    player_.wait(1);
}

/// Starts the client, and leads the player to a friend's table unless `room` is 0.
void Journey::open(int gameId, long long room)
{
    const bool isDesktop = deviceFor(way_.exit) == Visit::Desktop;
    Visit visit{gameId, kName, deviceFor(way_.exit)};
    const bool isTeam = gameId == GAME_LUDO_ID && way_.place.friendsHall == server::kLudoTeamHall;
    if (room && !isDesktop)
        visit.extra[isTeam ? "teamId" : "roomId"] = room;
    awaitNetwork(); // a login without a network leads nowhere
    player_.note("the client starts for game " + std::to_string(gameId));
    world_.open(visit);
    if (isDesktop)
        player_.tap("start_game");
    if (room && isDesktop)
        follow(room);
}

void Journey::follow(long long room)
{
    friends_.invite(*account_, room);
    player_.tap("btn_sure");
}

void Journey::leave()
{
    if (startsMatch())
        return beginAndLeave();
    const std::string out = way_.place.wayOut, last = lastOf(out), before = out.substr(0, out.size() - last.size());
    if (way_.exit == Exit::Button)
        player_.tapAll(before);
    if (way_.exit == Exit::BackKey && !before.empty())
        player_.pressBack(); // opens the question whether to leave
    if (way_.exit == Exit::Button || way_.exit == Exit::BackKey)
        player_.lookFor(last);
    breakLine();
    letOthersCome();
    if (way_.exit == Exit::BackKey && before.empty())
        player_.pressBack();
    else
        goOut(last);
}

void Journey::goOut(const std::string& lastTouch)
{
    constexpr double kTrip = 8; // seconds
    switch (way_.exit) {
    case Exit::Button:
    case Exit::BackKey: player_.tap(lastTouch, 0); break;
    case Exit::Notice: player_.tapNotice(); break;
    case Exit::Invitation: follow(friends_.openTable(otherFriendsHall(way_.place.gameId))); break;
    case Exit::Window: world_.closeWindow(); break;
    case Exit::Phone: world_.kill(); break;
    case Exit::Background: world_.sleep(kTrip); break;
    case Exit::Restart:
        world_.dev.lobby.namesOnlyMatches = true;
        world_.kill();
        break;
    case Exit::Session:
        world_.dev.lobby.namesOnlyMatches = true;
        HostNews::call("qelGlobalOnSessionExpired");
        break;
    }
}

bool Journey::startsMatch() const
{
    return way_.others == Others::Begin && way_.place.start && !way_.place.friendsHall;
}

void Journey::beginAndLeave()
{
    const std::shared_ptr<server::Table> table = account_->table.lock();
    friends_.join(*table);
    player_.tap("btn_start");
    player_.waitFor([&] { return table->hasBegun(); });
    breakLine();
    player_.tapAll(way_.place.wayOut);
}

void Journey::letOthersCome()
{
    constexpr double kUntilStart = 2;
    if (way_.others == Others::StayAway)
        return;
    const std::shared_ptr<server::Table> table = account_->table.lock();
    friends_.join(*table);
    after(way_.others == Others::Come ? kUntilStart : 0, [this, table] { Friends::start(*table, way_.place); });
    if (way_.others == Others::Begin)
        player_.waitFor([&] { return table->hasBegun(); });
}

void Journey::goOn()
{
    constexpr double kPause = 1.5; // seconds
    const Place& place = way_.place;
    hasLeft_ = true;
    player_.wait(kPause);
    switch (way_.then) {
    case Then::Rests: break;
    case Then::ComesBack:
        if (room_)
            open(place.gameId, room_);
        else
            goTo(player_.find(lastOf(place.wayIn)) ? lastOf(place.wayIn) : place.wayIn);
        break;
    case Then::Elsewhere: goTo(place.elsewhere); break;
    case Then::OpensAgain: open(place.gameId); break;
    case Then::OpensOther: open(otherThan(place.gameId)); break;
    case Then::GivesUp: giveUp(); break;
    case Then::IsCalled: followCall(); break;
    case Then::Lends: lendPhone(); break;
    }
}

void Journey::giveUp()
{
    constexpr double kPlays = 6;
    player_.wait(kPlays);
    if (account_->table.lock())
        player_.tapAll(way_.place.wayOutOfMatch);
}

void Journey::followCall()
{
    const Place& place = way_.place;
    const bool isToDraw = place.gameId == GAME_GUESS_ID || place.friendsHall == server::kLudoTeamHall;
    const int hall = isToDraw ? server::kGuessHall : otherFriendsHall(place.gameId);
    calledTo_ = friends_.openTable(hall);
    open(server::findHall(hall)->gameId, calledTo_);
}

/// Lets somebody else log in on the player's phone, and play there. This person must see nothing of the player's match.
void Journey::lendPhone()
{
    constexpr double kUntilBack = 2, kEvening = 10;
    awaitNetwork();
    player_.wait(kUntilBack); // until the scene is open: opening it would remove the message that leads to the login
    Platform::uid = "noor";
    Platform::gameId = GAME_LUDO_ID;
    world_.letKnow("noor", GAME_LUDO_ID);
    HostNews::call("qelGlobalOnSessionExpired");
    player_.wait(kEvening);
    player_.tapAll(kLudoForTwo.wayIn);
    player_.waitFor([] { return AppBase::getRunningScene() && AppBase::getRunningScene()->isMatch(); });
    open(way_.place.gameId);
}

/// Taps the buttons with these names, and tries once more if that fails: meanwhile the client may have led the player
/// elsewhere, or the first tap may only have stopped cards that moved.
void Journey::goTo(const std::string& names)
{
    try {
        player_.tapAll(names);
    } catch (const NoWay&) {
        player_.tapAll(names);
    }
}

// ---- The line, and planned events

void Journey::breakLine()
{
    constexpr double kDeaf = 14, kHangsUp = 12; // seconds
    server::DevServer& server = world_.dev;
    const auto cut = [&server] {
        server.trouble = {};
        server.stop();
        server.start();
    };
    const auto beAway = [&](double seconds) {
        constexpr double kHostNotices = 0.5;
        server.stop();
        after(std::min(kHostNotices, seconds), [this] { tellNetwork(0); });
        after(seconds, [this] {
            world_.dev.start();
            tellNetwork(1);
        });
    };
    switch (way_.line) {
    case Line::Fine:
    case Line::Slow: break;
    case Line::Cut: cut(); break;
    case Line::Dead:
        server.trouble.linesDie = true;
        server.advance(0);
        server.trouble = {};
        break;
    case Line::Deaf:
        cut();
        server.trouble.linesDie = true;
        after(kDeaf, [&server] { server.trouble = {}; });
        break;
    case Line::Away1: beAway(1); break;
    case Line::Away3: beAway(3); break;
    case Line::Away10: beAway(10); break;
    case Line::Unheard:
        server.trouble.matchesMute = true;
        server.trouble.answers = server::Trouble::Lost;
        after(1, cut);
        break;
    case Line::HungUp:
        server.trouble.hangsUpOn = app->gameUser->getFarewell()->command;
        after(kHangsUp, [&server] { server.trouble.hangsUpOn = 0; });
        break;
    }
}

void Journey::after(double seconds, std::function<void()> event)
{
    plans_.emplace(world_.time() + seconds, std::move(event));
}

void Journey::awaitNetwork()
{
    constexpr double kLongestTrouble = 60;
    player_.waitFor([this] { return plans_.empty(); }, kLongestTrouble);
}

void Journey::tellNetwork(int state) const
{
    if (world_.isOpen() && world_.visit().device != Visit::Desktop)
        HostNews::call("qelGlobalOnNetworkStateChanged", {{"state", state}});
}

void Journey::lookAround()
{
    while (!plans_.empty() && plans_.begin()->first < world_.time())
        plans_.extract(plans_.begin()).mapped()();
    if (world_.isOpen() && world_.stage().ended()) {
        player_.note("the client ends");
        world_.visit().device == Visit::Desktop ? world_.closeWindow() : world_.kill();
    }
    const std::shared_ptr<server::Table> table = account_->table.lock();
    const ViewBase* scene = world_.isOpen() ? AppBase::getRunningScene() : nullptr;
    std::string state = scene ? "the player is in " + scene->sceneName : "nothing shows";
    state += !table ? ", and has no seat" : ", and has a seat at table " + std::to_string(table->roomId);
    state += table && table->hasBegun() ? ", which has begun" : "";
    state += "; gold: " + std::to_string(account_->gold);
    if (std::exchange(seen_, state) != state)
        player_.note(state);
}

} // namespace ways
