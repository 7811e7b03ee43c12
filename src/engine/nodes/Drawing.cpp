#include "engine/nodes/Drawing.h"

namespace {

constexpr float kRim = 1; // room for the smooth edge of a disc, in design points

constexpr size_t kMostCorners = 1 << 14;

const std::vector<uint16_t>& quadIndices()
{
    static const std::vector<uint16_t> indices = [] {
        std::vector<uint16_t> list;
        for (uint16_t first = 0; first < kMostCorners; first += 4)
            for (int corner : {0, 1, 2, 2, 1, 3})
                list.push_back(uint16_t(first + corner));
        return list;
    }();
    return indices;
}

} // namespace

void Drawing::dot(Vec2 centre, float radius, Color color)
{
    segment(centre, centre, radius, color);
}

void Drawing::segment(Vec2 from, Vec2 to, float radius, Color color)
{
    if (radius <= 0)
        return;
    const float length = from.distance(to), whole = radius + kRim, edge = whole / radius;
    const Vec2 along = length > 0 ? (to - from) * (whole / length) : Vec2{whole, 0};
    const Vec2 across{-along.y, along.x};
    // Half a disc at each end, and between them a band that is as thick as the disc is in its middle.
    quad({from - along - across, from - across, from - along + across, from + across},
         {{-edge, -edge}, {0, -edge}, {-edge, edge}, {0, edge}}, color);
    quad({to - across, to + along - across, to + across, to + along + across},
         {{0, -edge}, {edge, -edge}, {0, edge}, {edge, edge}}, color);
    if (length > 0)
        quad({from - across, to - across, from + across, to + across}, {{0, -edge}, {0, -edge}, {0, edge}, {0, edge}},
             color);
}

void Drawing::quad(const Vec2 (&places)[4], const Vec2 (&onDisc)[4], Color color)
{
    for (int i = 0; i < 4; ++i)
        corners_.push_back(Renderer::vertex(places[i], onDisc[i], color, 1));
    const auto [left, right] = std::minmax({places[0].x, places[1].x, places[2].x, places[3].x});
    const auto [bottom, top] = std::minmax({places[0].y, places[1].y, places[2].y, places[3].y});
    drawn_ = drawn_ | Rect{left, bottom, right - left, top - bottom};
    changed();
}

void Drawing::clear()
{
    corners_.clear();
    drawn_ = {};
    changed();
}

void Drawing::setBlend(Blend blend)
{
    blend_ = blend;
    changed();
}

void Drawing::draw(Renderer& renderer, const Affine& toScreen, float alpha)
{
    std::vector<Vertex> placed;
    for (size_t first = 0; first < corners_.size(); first += kMostCorners) {
        const size_t count = std::min(corners_.size() - first, kMostCorners);
        placed.assign(corners_.begin() + first, corners_.begin() + first + count);
        for (Vertex& corner : placed) {
            const Vec2 place = toScreen.apply({corner.x, corner.y});
            corner.x = place.x;
            corner.y = place.y;
        }
        if (alpha < 1)
            for (Vertex& corner : placed)
                for (uint8_t* channel : {&corner.r, &corner.g, &corner.b, &corner.a})
                    *channel = uint8_t(*channel * alpha + 0.5f);
        renderer.drawTriangles(nullptr, placed.data(), count, quadIndices().data(), count / 4 * 6, Effect::Disc,
                               blend_);
    }
}
