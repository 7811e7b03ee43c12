#include "looks/TouchFaults.h"

#include "engine/scene/Stage.h"
#include "engine/scene/TouchDispatcher.h"

#include <cmath>

namespace {

constexpr float kFinger = TouchDispatcher::kFinger;
constexpr float kEnough = 56; // least width and height of the area in which a touch hits a button, in points
constexpr float kStep = 4;

float roomTowards(Vec2 direction, const Node& button, Vec2 middle, Scene& scene)
{
    float room = 0;
    while (room < kFinger && TouchDispatcher::buttonAt(scene, middle + direction * (room + kStep)) == &button)
        room += kStep;
    return room;
}

std::string pathOf(const Node& node)
{
    std::string path = node.name().empty() ? "?" : node.name();
    for (const Node* above = node.parent(); above; above = above->parent())
        if (!above->name().empty())
            return above->name() + "/" + path;
    return path;
}

void check(const Node& node, Scene& scene, std::vector<std::string>& faults)
{
    const Vec2 middle = node.toScreen({node.size().width / 2, node.size().height / 2});
    const Size screen = Stage::get().size();
    const bool isSeen = node.visibleOnStage() && Rect{0, 0, screen.width, screen.height}.contains(middle);
    if (isSeen && TouchDispatcher::buttonAt(scene, middle) == &node) {
        const auto room = [&](Vec2 direction) { return roomTowards(direction, node, middle, scene); };
        const float width = room({-1, 0}) + room({1, 0}), height = room({0, -1}) + room({0, 1});
        if (std::min(width, height) < kEnough)
            faults.push_back(pathOf(node) + " can be hit within " + std::to_string(std::lround(width)) + " x " +
                             std::to_string(std::lround(height)) + " points only");
    }
    for (const Node* child : node.children())
        check(*child, scene, faults);
}

} // namespace

std::vector<std::string> findTouchFaults(Scene& scene)
{
    std::vector<std::string> faults;
    check(scene, scene, faults);
    return faults;
}
