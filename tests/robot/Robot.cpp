#include "tests/robot/Robot.h"

#include "app/Game.h"
#include "app/Globals.h"
#include "app/MyApp.h"
#include "app/Platform.h"
#include "app/product/baloot/model/GameUser.h"
#include "app/product/ludo/common/RoomKind.h"
#include "app/utils/views/match/MatchScene.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/scene/Places.h"
#include "packages/mvc/Cover.h"
#include "tests/robot/Games.h"

#include <algorithm>

namespace robot {

namespace {

constexpr double kTap = 0.08; // seconds

Vec2 placeIn(const Rect& area)
{
    return {Random::real(area.x, area.right()), Random::real(area.y, area.top())};
}

Vec2 anyPlace()
{
    return placeIn({0, 0, Stage::get().size().width, Stage::get().size().height});
}

bool isAtLogin()
{
    const ViewBase* scene = AppBase::getRunningScene();
    return scene && scene->sceneName == "LoginSceneWin";
}

} // namespace

Robot::Robot(World& world, int gameId, bool isNew) : world_(world), gameId_(gameId), player_("robot")
{
    for (const auto& [game, maker] : server::Table::makers())
        if (game == gameId_ ? !isNew : Random::onceIn(2))
            world_.letKnow(player_, game);
}

void Robot::play(double seconds)
{
    const double end = world_.time() + seconds;
    while (world_.time() < end) {
        if (world_.time() >= leaves_ || world_.stage().ended())
            come();
        troubles_.advance();
        finger_.move();
        other_.move();
        touchBesides();
        if (!finger_.isDown() && world_.time() >= next_)
            act();
        world_.frame();
        noteScene();
        demands_.check();
    }
}

std::string Robot::story() const
{
    std::string story;
    for (const std::string& line : story_)
        story += line + "\n";
    return story;
}

std::string Robot::record() const
{
    std::string record;
    for (const server::Account& account : world_.dev.lobby.accounts())
        if (account.username == player_)
            for (const auto& [what, count] : account.counts)
                record += " " + what + " " + std::to_string(count);
    return record;
}

void Robot::note(const std::string& what)
{
    constexpr size_t kKept = 12;
    char time[32];
    snprintf(time, sizeof time, "%.2f ", world_.time());
    story_.push_back(time + what);
    logLine("robot: %s", what.c_str());
    if (story_.size() > kKept)
        story_.pop_front();
}

void Robot::come()
{
    constexpr float kShortest = 10, kShort = 300, kLongest = 2400;
    constexpr int kRestlessness[] = {2, 10, 50};
    troubles_.end();
    finger_ = Finger();
    other_ = Finger(1);
    Visit visit{gameId_, player_,
                Visit::Device(Random::whole(world_.isMoody ? Visit::Android : Visit::Desktop, Visit::Ios))};
    if (Random::onceIn(4))
        visit.language = Random::oneOf(LANGUAGE_LIST);
    if (world_.isMoody && Random::onceIn(2))
        beCalled(visit);
    restlessness_ = Random::oneOf(kRestlessness);
    leaves_ = world_.time() + Random::real(kShortest, Random::onceIn(3) ? kShort : kLongest);
    next_ = world_.time();
    world_.open(visit);
    demands_.begin();
    note("comes with device " + std::to_string(visit.device) + " in " + visit.language + " to game " +
         std::to_string(visit.gameId) + (visit.isChallenge ? " for a challenge" : "") +
         (visit.extra.is_null() ? "" : " with " + visit.extra.dump()));
}

/// Lets the host app start the client with some call, for any game.
void Robot::beCalled(Visit& visit)
{
    constexpr int kFriendsHalls[] = {ludo::PrivateRoom,    server::kLudoTeamHall, server::kDiceFriendsHall,
                                     baloot::kPrivateHall, server::kGuessHall,    server::kSpyQuickHall};
    constexpr int kLinks = 9, kGone = 1;
    const server::Hall& hall = *server::findHall(Random::oneOf(kFriendsHalls));
    const char* room = hall.hid == server::kLudoTeamHall ? "teamId" : "roomId";
    visit.gameId = hall.gameId;
    switch (Random::whole(1, 6)) {
    case 1: break;
    case 2: visit.isChallenge = true; break;
    case 3: visit.extra["gameLink"] = Random::whole(1, kLinks); break;
    case 4: visit.extra[room] = kGone; break;
    default: visit.extra[room] = world_.inviteTo(hall);
    }
}

void Robot::noteScene()
{
    const ViewBase* scene = AppBase::getRunningScene();
    const std::string name = scene ? scene->sceneName : "no scene";
    if (std::exchange(scene_, name) != name)
        note("is in " + name);
}

void Robot::act()
{
    next_ = world_.time() + Random::real(0.1f, Random::onceIn(10) ? 6 : 1.2f);
    const std::vector<Target> targets = findTargets();
    const bool isInMatch = dynamic_cast<const MatchScene*>(AppBase::getRunningScene());
    std::vector<Target> inviting;
    std::copy_if(targets.begin(), targets.end(), std::back_inserter(inviting), [=](const Target& target) {
        const PlayedGame& game = PlayedGame::current();
        return isInMatch ? game.isForTurn(*target.node) : game.leadsOn(*target.node);
    });
    const auto table = world_.table();
    if (table && !table->hasBegun() && Random::onceIn(4)) {
        demands_.noteTouch(targets);
        return walkOut(targets);
    }
    const auto hint = findHint();
    const bool isRestless = Random::whole(1, 100) <= restlessness_;
    if (isInMatch && inviting.empty() && !hint && !isRestless && !demands_.isQuiet())
        return demands_.notePause(targets); // waits for a button of the player's turn
    demands_.noteTouch(targets);
    if (world_.stage().textTarget() && Random::onceIn(2))
        write();
    else if (hint && !Random::onceIn(4))
        follow(*hint);
    else if (!inviting.empty() && !isRestless)
        touch(Random::oneOf(inviting));
    else if (isAtLogin() && !Random::onceIn(8))
        logIn();
    else if (Random::onceIn(isRestless || !Cover::isAnyOpen() ? 30 : isInMatch ? 2 : 6))
        pressBack(); // mostly while a popup is open, which the key may close
    else if (targets.empty() || Random::onceIn(8))
        touchAnything();
    else
        touch(chooseNew(targets));
}

/// Tries to leave a table where the player waits for others, who may come at the same moment.
void Robot::walkOut(const std::vector<Target>& targets)
{
    constexpr const char* kWaysOut[] = {"btn_menu", "btn_home",   "btn_back",    "btn_close",
                                        "btn_exit", "btn_cancel", "btn_give_up", "btn_sure"};
    std::vector<Target> out;
    std::copy_if(targets.begin(), targets.end(), std::back_inserter(out), [&](const Target& target) {
        const auto isIts = [&](const char* name) { return target.node->name() == name; };
        return std::any_of(std::begin(kWaysOut), std::end(kWaysOut), isIts);
    });
    if (Random::onceIn(4))
        letMatchBegin(*world_.table());
    if (out.empty())
        pressBack();
    else
        touch(Random::oneOf(out));
}

void Robot::letMatchBegin(server::Table& table)
{
    note("others come");
    friends_.join(table);
    const bool isOwn = table.players().front().id() == world_.account()->playerId;
    for (const ways::Place& place : {ways::kFriendsLudoTable, ways::kFriendsDiceTable})
        if (place.friendsHall == table.terms.hid && !isOwn && !table.hasBegun())
            ways::Friends::start(table, place);
}

const Target& Robot::chooseNew(const std::vector<Target>& targets)
{
    const Target &one = Random::oneOf(targets), &other = Random::oneOf(targets);
    const bool isNewer = tried_[nameOf(*one.node)] <= tried_[nameOf(*other.node)];
    const Target& chosen = isNewer || Random::onceIn(4) ? one : other; // what was tried often may be needed again
    ++tried_[nameOf(*chosen.node)];
    return chosen;
}

void Robot::logIn()
{
    const Node& scene = *AppBase::getRunningScene();
    const std::string room = "ck_" + std::to_string(Game::find(gameId_)->button.place);
    if (const Node* button = scene.find(Platform::gameId == gameId_ ? "start_game" : room))
        touch({button, middleOf(*button)});
}

void Robot::pressBack()
{
    note("the back key");
    world_.stage().keyReleased(Key::Back);
}

void Robot::write()
{
    const std::shared_ptr<server::Table> table = world_.table();
    const auto words = PlayedGame::current().words;
    std::string text = Random::onceIn(2) ? std::to_string(Random::whole(0, 999)) : oddName();
    if (table && words && Random::onceIn(4))
        text = words(*table, world_.account()->playerId);
    note("writes " + text);
    TextTarget& field = *world_.stage().textTarget();
    field.typeText(text);
    field.submitText();
}

void Robot::follow(const Hint& hint)
{
    const Vec2 from = placeIn(hint.from), to = placeIn(hint.to);
    if (hint.from.contains(to) && Random::onceIn(3))
        return rub(hint.from);
    note("follows the lesson");
    const bool isTap = hint.from.contains(to);
    finger_.press({from, isTap ? from : to}, isTap ? kTap : 0.5);
}

void Robot::rub(const Rect& area)
{
    constexpr float kWidth = 40;
    note("rubs");
    std::vector<Vec2> way;
    for (float y = area.y; y < area.top(); y += 2 * kWidth)
        for (const Vec2 place :
             {Vec2{area.x, y}, Vec2{area.right(), y}, Vec2{area.right(), y + kWidth}, Vec2{area.x, y + kWidth}})
            way.push_back(place);
    finger_.press(way, 1.5);
}

void Robot::touch(const Target& target)
{
    const std::string name = nameOf(*target.node);
    const Vec2 aside{Random::real(-80, 80), Random::real(-80, 80)};
    switch (Random::whole(1, 20)) {
    case 1: note("taps beside " + name); return finger_.press({target.place + aside}, kTap);
    case 2: note("holds " + name); return finger_.press({target.place}, Random::real(0.5f, 2));
    case 3: note("slides off " + name); return finger_.press({target.place, target.place + aside * 3}, 0.4);
    default: note("taps " + name); return finger_.press({target.place}, kTap);
    }
}

/// Now and then taps with another finger, or lets it rest where the hand holds the phone.
void Robot::touchBesides()
{
    constexpr int kSeldom = 600; // frames
    constexpr float kMargin = 20, kLongest = 10;
    if (other_.isDown() || !Random::onceIn(kSeldom))
        return;
    const bool rests = Random::onceIn(2);
    const Vec2 place = anyPlace();
    note(rests ? "lets another finger rest" : "taps with another finger");
    other_.press({rests ? Vec2{kMargin, place.y} : place}, rests ? Random::real(1, kLongest) : kTap);
}

void Robot::touchAnything()
{
    Cover* cover = Cover::top();
    const std::optional<Vec2> part = cover && Random::onceIn(2) ? findSomething(cover->node()) : std::nullopt;
    const Size screen = world_.stage().size();
    if (Random::onceIn(20))
        return rub({0, 0, screen.width, screen.height});
    const Vec2 from = part.value_or(anyPlace()), to = Random::onceIn(4) ? anyPlace() : from;
    note("touches " + std::to_string(int(from.x)) + ", " + std::to_string(int(from.y)));
    finger_.press({from, to}, from == to ? kTap : 0.5);
}

} // namespace robot
