#include "tests/ways/Player.h"

#include "engine/base/Log.h"
#include "engine/nodes/Label.h"
#include "engine/scene/Places.h"
#include "engine/scene/TouchDispatcher.h"
#include "packages/mvc/Cover.h"
#include "tests/robot/Finger.h"

#include <algorithm>
#include <sstream>

namespace ways {

namespace {

constexpr double kSwipe = 0.4; // seconds

bool isCalled(const Node& node, const std::string& name)
{
    return node.name() == name || robot::nameOf(node) == name;
}

bool asksForStake()
{
    const Cover* question = Cover::top();
    return question && const_cast<Cover*>(question)->node().search([](const Node& node) {
        const auto* label = dynamic_cast<const Label*>(&node);
        return label && label->text().find("You will lose") != std::string::npos;
    });
}

} // namespace

void Player::wait(double seconds)
{
    waitFor([] { return false; }, seconds);
}

bool Player::waitFor(const std::function<bool()>& condition, double seconds)
{
    for (const double end = world_.time() + seconds; !condition(); world_.frame()) {
        if (world_.time() >= end)
            return false;
        notify(whileTimePasses);
        if (world_.isOpen())
            act();
    }
    return true;
}

void Player::note(const std::string& what)
{
    char time[32];
    snprintf(time, sizeof time, "%7.2f  ", world_.time());
    story_ += time + what + "\n";
    logLine("way: %s", what.c_str());
}

void Player::tapAll(const std::string& names)
{
    std::istringstream list(names);
    for (std::string name; list >> name;)
        tap(name);
}

void Player::tap(const std::string& name, double thought)
{
    wait(thought);
    lookFor(name);
    hasAgreed_ |= name == "btn_sure" && asksForStake();
    note("taps " + name);
    const Vec2 place = *find(name);
    Stage::get().touchBegan(0, place);
    Stage::get().touchEnded(0, place);
}

void Player::lookFor(const std::string& name)
{
    if (!waitFor([&] { return find(name).has_value(); }))
        throw NoWay("the player finds no " + name + " to tap");
}

std::optional<Vec2> Player::find(const std::string& name)
{
    Scene* scene = world_.isOpen() ? Stage::get().scene() : nullptr;
    if (!scene || finger_.isDown())
        return std::nullopt;
    for (const robot::Target& target : robot::findTargets())
        if (isCalled(*target.node, name))
            return target.place;
    const bool isPicture = name.front() == '@';
    const Node* part = scene->search(
        [&](const Node& node) { return isCalled(node, name.substr(isPicture)) && node.visibleOnStage(); });
    if (!part || Stage::get().opening().holds(*part) || Cover::over(*part))
        return std::nullopt;
    const Vec2 middle = middleOf(*part);
    if (isPicture)
        return middle;
    const float width = Stage::get().size().width, left = width * 0.2f, right = width * 0.8f;
    if (middle.x > width)
        finger_.press({{right, middle.y}, {left, middle.y}}, kSwipe);
    else if (middle.x < 0)
        finger_.press({{left, middle.y}, {right, middle.y}}, kSwipe);
    return std::nullopt;
}

void Player::pressBack()
{
    waitFor([this] { return !world_.isOpen() || !world_.stage().opening().hidesScene(); });
    note("presses the back key");
    world_.stage().keyReleased(Key::Back);
}

void Player::tapNotice()
{
    constexpr double kLongest = 100;
    if (!waitFor([] { return robot::nameOfTop() == "Loading" && !robot::findTargets().empty(); }, kLongest))
        throw NoWay("no notice offers a way out");
    tap("btn_give_up");
}

/// Goes on with a swipe that has begun, and closes messages that leave the player no choice.
void Player::act()
{
    constexpr double kBetweenLooks = 0.5;
    finger_.move();
    if (finger_.isDown() || world_.time() < nextLook_)
        return;
    nextLook_ = world_.time() + kBetweenLooks;
    const std::vector<robot::Target> targets = robot::findTargets();
    if (targets.size() == 1 && targets.front().node->name() == "btn_sure")
        tap("btn_sure", 0);
}

} // namespace ways
