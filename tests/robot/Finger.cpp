#include "tests/robot/Finger.h"

#include "app/utils/views/common/PopUpBase.h"
#include "app/utils/views/lobby/GuideOverlay.h"
#include "app/utils/views/lobby/GuideSlide.h"
#include "engine/base/Random.h"
#include "engine/nodes/NineSlice.h"
#include "engine/scene/Places.h"
#include "engine/scene/Stage.h"
#include "engine/scene/TouchDispatcher.h"

#include <algorithm>

namespace robot {

namespace {

template <class Kind> bool isOf(const Node* node)
{
    return dynamic_cast<const Kind*>(node);
}

/// Cards and pieces lie over each other, so not only the middle is tried.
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

const Node* findCover(const Node* node)
{
    const Node* cover = nullptr;
    const std::function<void(const Node&)> look = [&](const Node& other) {
        if (!other.visible())
            return;
        const bool isCover = isOf<PopUpBase>(&other) || isOf<GuideOverlay>(&other) || isOf<GuideSlide>(&other);
        if (isCover && (!node || other.liesAbove(*node)) && (!cover || other.liesAbove(*cover)))
            cover = &other;
        for (const Node* child : other.children())
            look(*child);
    };
    if (const Scene* scene = Stage::get().scene())
        look(*scene);
    return cover;
}

std::optional<std::pair<Vec2, Vec2>> findHint()
{
    const Node* cover = findCover();
    if (const auto* overlay = dynamic_cast<const GuideOverlay*>(cover); overlay && overlay->hasControl()) {
        const Rect& hole = overlay->hole();
        const Vec2 middle{hole.x + hole.width / 2, hole.y + hole.height / 2};
        return std::pair(middle, middle);
    }
    std::vector<Vec2> frames;
    if (isOf<GuideSlide>(cover))
        for (const Node* child : cover->children())
            if (isOf<NineSlice>(child))
                frames.push_back(middleOf(*child));
    return frames.size() < 2 ? std::nullopt : std::optional(std::pair(frames[0], frames[1]));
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

void Finger::press(Vec2 from, Vec2 to, double seconds)
{
    Stage& stage = Stage::get();
    stage.touchBegan(0, from);
    way_ = Way{from, to, stage.time(), seconds};
}

void Finger::move()
{
    if (!way_)
        return;
    Stage& stage = Stage::get();
    const double share = way_->seconds > 0 ? (stage.time() - way_->begin) / way_->seconds : 1;
    stage.touchMoved(0, way_->from + (way_->to - way_->from) * float(std::min(share, 1.0)));
    if (share < 1)
        return;
    const Vec2 end = way_->to;
    way_.reset();
    stage.touchEnded(0, end);
}

} // namespace robot
