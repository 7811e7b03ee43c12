#include "engine/render/Changes.h"

#include <cstring>

namespace {

constexpr size_t kMostAreas = 4;
/// Each thing that is drawn is looked for among this many things of the last picture.
constexpr size_t kReach = 64;
/// How far smooth edges may reach beyond the vertices, in design points.
constexpr float kMargin = 2;

uint64_t mixed(uint64_t sum, const void* data, size_t bytes)
{
    constexpr uint64_t kPrime = 0x100000001b3;
    const char* at = static_cast<const char*>(data);
    for (uint32_t word; bytes >= sizeof word; at += sizeof word, bytes -= sizeof word) {
        memcpy(&word, at, sizeof word);
        sum = (sum ^ word) * kPrime;
        sum ^= sum >> 29;
    }
    return sum;
}

float surface(const Rect& area)
{
    return area.width * area.height;
}

void addArea(std::vector<Rect>& areas, const Rect& bounds)
{
    if (bounds.empty())
        return;
    const Rect wanted{bounds.x - kMargin, bounds.y - kMargin, bounds.width + 2 * kMargin, bounds.height + 2 * kMargin};
    const auto growth = [&](const Rect& area) { return surface(area | wanted) - surface(area); };
    const auto least = std::min_element(areas.begin(), areas.end(),
                                        [&](const Rect& a, const Rect& b) { return growth(a) < growth(b); });
    if (least != areas.end() && (areas.size() == kMostAreas || growth(*least) <= surface(wanted)))
        *least = *least | wanted;
    else
        areas.push_back(wanted);
}

} // namespace

void Changes::begin()
{
    std::swap(before_, now_);
    now_.clear();
}

void Changes::add(const Look& look, uint64_t texture, const Rect& bounds, size_t firstVertex, size_t vertexCount)
{
    const uint32_t parts[] = {uint32_t(look.effect), uint32_t(look.blend), uint32_t(look.stencil),
                              uint32_t(look.level),  uint32_t(look.cuts),  uint32_t(look.threshold),
                              uint32_t(vertexCount)};
    const uint64_t sum = mixed(mixed(texture, parts, sizeof parts), &look.scissor, sizeof look.scissor);
    now_.push_back({bounds, sum, firstVertex, vertexCount});
}

std::vector<Rect> Changes::find(const Vertex* vertices)
{
    std::vector<Rect> areas;
    size_t next = 0;
    for (Item& item : now_) {
        item.look = mixed(item.look, vertices + item.firstVertex, item.vertexCount * sizeof(Vertex));
        const auto from = before_.begin() + long(next),
                   to = before_.begin() + long(std::min(next + kReach, before_.size()));
        const auto same = std::find_if(from, to, [&](const Item& other) { return other.look == item.look; });
        if (same == to) {
            addArea(areas, item.bounds);
            continue;
        }
        for (auto gone = from; gone != same; ++gone)
            addArea(areas, gone->bounds);
        next = size_t(same - before_.begin()) + 1;
    }
    for (; next < before_.size(); ++next)
        addArea(areas, before_[next].bounds);
    return areas;
}
