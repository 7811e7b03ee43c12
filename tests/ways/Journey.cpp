#include "tests/ways/Journey.h"

#include "app/GameIds.h"
#include "app/HostNews.h"
#include "app/MyApp.h"
#include "packages/mvc/AppBase.h"
#include "server/lobby/Halls.h"

#include <stdexcept>

namespace ways {

namespace {

using robot::Visit;

constexpr const char* kName = "layla";

/// On a phone, unless only a desktop has it.
Visit::Device deviceFor(Exit exit)
{
    return exit == Exit::Invitation || exit == Exit::Window ? Visit::Desktop : Visit::Android;
}

int otherThan(int gameId)
{
    return gameId == GAME_BALOOT_ID ? GAME_LUDO_ID : GAME_BALOOT_ID;
}

} // namespace

Journey::Journey(const Way& way) : way_(way)
{
    world_.isMoody = false;
    world_.dev.lobby.isStrange = false;
    world_.dev.lobby.sendsGuests = false;
    for (int game = GAME_YAHTZEE_ID; game <= GAME_SPY_ID; ++game)
        world_.letKnow(kName, game);
    account_ = &world_.dev.lobby.accounts().back();
    truth_.emplace(world_, *account_);
    player_.whileTimePasses = [this] { lookAround(); };
}

std::string Journey::go()
{
    constexpr double kLongestTrouble = 60, kAfterwards = 40;
    come();
    leave();
    goOn();
    player_.waitFor([this] { return plans_.empty(); }, kLongestTrouble);
    player_.wait(kAfterwards);
    return truth_->fault(player_.hasAgreed());
}

// ---- The player

void Journey::come()
{
    constexpr double kGetsThere = 20;
    const Place& place = way_.place;
    if (place.friendsHall)
        room_ = friends_.openTable(place.friendsHall);
    open(place.gameId, room_);
    player_.tapAll(place.wayIn);
    const auto waits = [this] { return account_->table.lock() && truth_->fault(false).empty(); };
    if (!player_.waitFor(waits, kGetsThere))
        throw std::runtime_error("he does not get there");
    player_.wait(1);
}

/// The host starts the client, for a friend's table or not. On a desktop the player logs in, and the friend calls him.
void Journey::open(int gameId, long long room)
{
    const bool isDesktop = deviceFor(way_.exit) == Visit::Desktop;
    Visit visit{gameId, kName, deviceFor(way_.exit)};
    if (room && !isDesktop)
        visit.extra[way_.place.friendsHall == server::kLudoTeamHall ? "teamId" : "roomId"] = room;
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

/// His last touch comes when the line has gone.
void Journey::leave()
{
    constexpr double kTrip = 8;
    const std::string out = way_.place.wayOut;
    const size_t last = out.rfind(' ') + 1;
    if (way_.exit == Exit::Button)
        player_.tapAll(out.substr(0, last));
    const std::shared_ptr<server::Table> table = account_->table.lock();
    breakLine();
    if (way_.others != Others::StayAway)
        letOthersCome(table);
    switch (way_.exit) {
    case Exit::Button: player_.tap(out.substr(last), 0); break;
    case Exit::BackKey: player_.pressBack(); break;
    case Exit::Notice: player_.tapNotice(); break;
    case Exit::Invitation:
        follow(friends_.openTable(way_.place.gameId == GAME_SPY_ID ? server::kDiceFriendsHall : server::kSpyQuickHall));
        break;
    case Exit::Window: world_.closeWindow(); break;
    case Exit::Phone: world_.kill(); break;
    case Exit::Background: world_.sleep(kTrip); break;
    }
}

/// Their match begins a moment later, in each game.
void Journey::letOthersCome(const std::shared_ptr<server::Table>& table)
{
    constexpr double kUntilStart = 2, kLongest = 10;
    friends_.join(*table);
    const auto start = [this, table] { Friends::start(*table, way_.place); };
    if (way_.others == Others::Come)
        return after(kUntilStart, start);
    start();
    player_.waitFor([&] { return table->hasBegun(); }, kLongest);
}

void Journey::goOn()
{
    constexpr double kPause = 1.5;
    player_.wait(kPause);
    const Place& place = way_.place;
    switch (way_.then) {
    case Then::Rests: break;
    case Then::ComesBack:
        if (room_)
            open(place.gameId, room_);
        else
            player_.tapAll(place.wayIn);
        break;
    case Then::Elsewhere: player_.tapAll(place.elsewhere); break;
    case Then::OpensAgain: open(place.gameId); break;
    case Then::OpensOther: open(otherThan(place.gameId)); break;
    }
}

// ---- The line

void Journey::breakLine()
{
    constexpr double kDeaf = 14; // seconds
    server::DevServer& server = world_.dev;
    const auto cut = [&server] {
        server.trouble = {};
        server.stop();
        server.start();
    };
    const auto mend = [&server] { server.trouble = {}; };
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
    case Line::Fine: break;
    case Line::Cut: cut(); break;
    case Line::Dead:
        server.trouble.linesDie = true;
        after(0, mend);
        break;
    case Line::Deaf:
        cut();
        server.trouble.linesDie = true;
        after(kDeaf, mend);
        break;
    case Line::Away1: beAway(1); break;
    case Line::Away3: beAway(3); break;
    case Line::Away10: beAway(10); break;
    case Line::Unheard:
        server.trouble.matchesMute = true;
        server.trouble.answers = server::Trouble::Lost;
        after(1, cut);
        break;
    }
}

void Journey::after(double seconds, std::function<void()> event)
{
    plans_.emplace(world_.time() + seconds, std::move(event));
}

/// As a phone's host app does.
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
    std::string state = scene ? "he is in " + scene->sceneName : "nothing shows";
    state += !table ? ", and has no seat" : ", and has a seat at table " + std::to_string(table->roomId);
    state += table && table->hasBegun() ? ", which has begun" : "";
    state += "; he has " + std::to_string(account_->gold) + " gold";
    if (std::exchange(seen_, state) != state)
        player_.note(state);
}

} // namespace ways
