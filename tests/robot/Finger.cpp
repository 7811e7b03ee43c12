#include "tests/robot/Finger.h"

#include "app/utils/views/guide/GuideOverlay.h"
#include "app/utils/views/guide/GuideSlide.h"
#include "engine/base/Random.h"
#include "engine/nodes/NineSlice.h"
#include "engine/scene/Places.h"
#include "engine/scene/Stage.h"
#include "engine/scene/TouchDispatcher.h"
#include "packages/mvc/Cover.h"

#include <algorithm>
#include <cxxabi.h>
#include <memory>

namespace robot {

namespace {

/// Finds a place where a finger meets the button. Cards and pieces lie over each other, so not only the middle is
/// tried.
std::optional<Vec2> findFreePlace(const Node& button, Scene& scene)
{
    constexpr Vec2 kShares[] = {{0.5f, 0.5f}, {0.1f, 0.5f}, {0.9f, 0.5f}, {0.5f, 0.15f}, {0.5f, 0.85f}};
    const Size screen = Stage::get().size(), size = button.size();
    for (const Vec2 share : kShares) {
        const Vec2 place = button.toScreen({size.width * share.x, size.height * share.y});
        if (Rect{0, 0, screen.width, screen.height}.contains(place) &&
            TouchDispatcher::buttonAt(scene, place) == &button)
            return place;
    }
    return std::nullopt;
}

} // namespace

std::vector<Target> findTargets()
{
    std::vector<Target> targets;
    Scene* scene = Stage::get().scene();
    if (!scene || !scene->onStage())
        return targets;
    for (const Node* button : TouchDispatcher::buttonsIn(*scene))
        if (const auto place = findFreePlace(*button, *scene))
            targets.push_back({button, *place});
    return targets;
}

std::optional<Hint> findHint()
{
    Cover* cover = Cover::top();
    if (const auto* overlay = dynamic_cast<const GuideOverlay*>(cover); overlay && !overlay->hole().empty())
        return Hint{overlay->hole(), overlay->hole()};
    std::vector<Rect> frames;
    if (dynamic_cast<const GuideSlide*>(cover))
        for (const Node* child : cover->node().children())
            if (dynamic_cast<const NineSlice*>(child))
                frames.push_back(child->screenTransform().bounds({0, 0, child->size().width, child->size().height}));
    return frames.size() < 2 ? std::nullopt : std::optional(Hint{frames[0], frames[1]});
}

std::optional<Vec2> findSomething(const Node& node)
{
    constexpr float kLeast = 20;
    std::vector<Vec2> places;
    const std::function<void(const Node&)> look = [&](const Node& part) {
        if (!part.visible())
            return;
        if (std::min(part.size().width, part.size().height) > kLeast)
            places.push_back(middleOf(part));
        for (const Node* child : part.children())
            look(*child);
    };
    look(node);
    return places.empty() ? std::nullopt : std::optional(Random::oneOf(places));
}

std::string nameOf(const Node& node)
{
    const std::string name = node.name().empty() ? "?" : node.name();
    for (const Node* above = node.parent(); above; above = above->parent())
        if (!above->name().empty())
            return above->name() + "/" + name;
    return name;
}

std::string nameOfTop()
{
    const Cover* top = Cover::top();
    if (!top)
        return "";
    int status = 0;
    const std::unique_ptr<char, decltype(&free)> name(
        abi::__cxa_demangle(typeid(*top).name(), nullptr, nullptr, &status), free);
    return name ? name.get() : typeid(*top).name();
}

void Finger::press(std::vector<Vec2> way, double seconds)
{
    Stage::get().touchBegan(id_, way.front());
    way_ = std::move(way);
    begin_ = Stage::get().time();
    seconds_ = seconds;
}

void Finger::move()
{
    if (way_.empty())
        return;
    Stage& stage = Stage::get();
    const float share = float(std::min((stage.time() - begin_) / seconds_, 1.0)), at = share * float(way_.size() - 1);
    const size_t last = std::min(size_t(at), way_.size() - 1), next = std::min(last + 1, way_.size() - 1);
    const Vec2 place = way_[last] + (way_[next] - way_[last]) * (at - float(last));
    stage.touchMoved(id_, place);
    if (share < 1)
        return;
    way_.clear();
    stage.touchEnded(id_, place);
}

} // namespace robot
