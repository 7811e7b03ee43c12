#include "tests/robot/Robot.h"

#include "app/Game.h"
#include "app/Globals.h"
#include "app/MyApp.h"
#include "app/Platform.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/scene/Places.h"
#include "tests/robot/Games.h"

#include <algorithm>

namespace robot {

namespace {

Vec2 anyPlace()
{
    const Size screen = Stage::get().size();
    return {Random::real(0, screen.width), Random::real(0, screen.height)};
}

bool isAtLogin()
{
    const ViewBase* scene = AppBase::getRunningScene();
    return scene && scene->sceneName == "LoginSceneWin";
}

} // namespace

Robot::Robot(World& world, int gameId, bool isNew) : world_(world), gameId_(gameId), player_("robot")
{
    if (!isNew)
        world_.letKnow(player_, gameId_);
}

void Robot::play(double seconds)
{
    const double end = world_.time() + seconds;
    while (world_.time() < end) {
        if (world_.time() >= leaves_ || world_.stage().ended())
            come();
        troubles_.advance();
        finger_.move();
        if (!finger_.isDown() && world_.time() >= next_)
            act();
        world_.frame();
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
    constexpr float kShortest = 120, kLongest = 1500;
    constexpr int kRestlessness[] = {3, 10, 50};
    troubles_.end();
    finger_ = {};
    Visit visit{gameId_, player_, Visit::Device(Random::whole(Visit::Desktop, Visit::Ios))};
    if (Random::onceIn(4))
        visit.language = Random::oneOf(LANGUAGE_LIST);
    restlessness_ = Random::oneOf(kRestlessness);
    leaves_ = world_.time() + Random::real(kShortest, kLongest);
    next_ = world_.time();
    world_.open(visit);
    demands_.begin();
    note("comes with device " + std::to_string(visit.device) + " in " + visit.language);
}

// ---- What he does

void Robot::act()
{
    next_ = world_.time() + Random::real(0.1f, Random::onceIn(10) ? 6 : 1.2f);
    const std::vector<Target> targets = findTargets();
    std::vector<Target> forTurn;
    std::copy_if(targets.begin(), targets.end(), std::back_inserter(forTurn),
                 [](const Target& target) { return PlayedGame::current().isForTurn(*target.node); });
    const auto hint = findHint();
    const bool isRestless = Random::whole(1, 100) <= restlessness_;
    const bool isInMatch = world_.account() && world_.account()->table.lock();
    if (isInMatch && forTurn.empty() && !hint && !isRestless && !demands_.isQuiet())
        return; // it is not his turn
    demands_.noteTouch(targets);
    if (world_.stage().textTarget() && Random::onceIn(2))
        write();
    else if (hint && !Random::onceIn(4))
        follow(hint->first, hint->second);
    else if (!forTurn.empty() && !isRestless)
        touch(Random::oneOf(forTurn));
    else if (isAtLogin() && Random::onceIn(3))
        logIn();
    else if (Random::onceIn(30))
        pressBack();
    else if (targets.empty() || Random::onceIn(8))
        touchAnything();
    else
        touch(Random::oneOf(targets));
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
    const server::Account* player = world_.account();
    const std::shared_ptr<server::Table> table = player ? player->table.lock() : nullptr;
    const auto words = PlayedGame::current().words;
    std::string text = Random::onceIn(2) ? std::to_string(Random::whole(0, 999)) : "a tree";
    if (table && words && Random::onceIn(4))
        text = words(*table, player->playerId);
    note("writes " + text);
    TextTarget& field = *world_.stage().textTarget();
    field.typeText(text);
    field.submitText();
}

void Robot::follow(Vec2 from, Vec2 to)
{
    note("follows the lesson");
    finger_.press(from, to, from == to ? 0.08 : 0.5);
}

/// Most often he taps. Now and then he is beside it, holds it, or slides off.
void Robot::touch(const Target& target)
{
    const std::string name = nameOf(*target.node);
    const Vec2 aside{Random::real(-80, 80), Random::real(-80, 80)};
    switch (Random::whole(1, 20)) {
    case 1: note("taps beside " + name); return finger_.press(target.place + aside, target.place + aside, 0.1);
    case 2: note("holds " + name); return finger_.press(target.place, target.place, Random::real(0.5f, 2));
    case 3: note("slides off " + name); return finger_.press(target.place, target.place + aside * 3, 0.4);
    default: note("taps " + name); return finger_.press(target.place, target.place, 0.08);
    }
}

/// On what lies on top, or just anywhere.
void Robot::touchAnything()
{
    const Node* cover = findCover();
    const std::optional<Vec2> part = cover && Random::onceIn(2) ? findSomething(*cover) : std::nullopt;
    const Vec2 from = part.value_or(anyPlace()), to = Random::onceIn(4) ? anyPlace() : from;
    note("touches " + std::to_string(int(from.x)) + ", " + std::to_string(int(from.y)));
    finger_.press(from, to, from == to ? 0.08 : 0.5);
}

} // namespace robot
