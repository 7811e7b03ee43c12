/*
 * Draws the sprite's picture as an ellipse that fills the node, a circle if the node is square.
 * makeIndices() lays down once which vertices form triangles, and draw() computes the vertices
 * anew in exactly that order: the middle, then an inner and an outer one for each corner. The edge
 * is smooth because the opacity falls to zero between the inner and the outer ones.
 */
#include "engine/nodes/RoundSprite.h"

#include "engine/render/Renderer.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace {

constexpr size_t kCorners = 48;

/// Lists the triangles of a disc around vertex 0, and of a rim on which the disc fades out. The other vertices
/// alternate: one on the disc's edge, one outside.
std::array<uint16_t, kCorners * 9> makeIndices()
{
    std::array<uint16_t, kCorners * 9> indices{};
    auto* next = indices.data();
    for (size_t i = 0; i < kCorners; ++i) {
        // The remainder closes the ring: for the last corner, 47, inner is 95 and outer 96, while
        // nextInner is 1 and nextOuter 2.
        const auto inner = uint16_t(1 + 2 * i), nextInner = uint16_t(1 + 2 * ((i + 1) % kCorners));
        const auto outer = uint16_t(inner + 1), nextOuter = uint16_t(nextInner + 1);
        for (uint16_t index : {uint16_t(0), inner, nextInner, inner, outer, nextInner, nextInner, outer, nextOuter})
            *next++ = index;
    }
    return indices;
}

} // namespace

void RoundSprite::draw(Renderer& renderer, const Affine& toScreen, float alpha)
{
    static const auto indices = makeIndices();
    const FramePtr& frame = shown();
    if (!frame || size().width <= 0 || size().height <= 0)
        return;
    const Frame& picture = *frame;
    const Vec2 stretch{size().width / picture.size.width, size().height / picture.size.height};
    const Vec2 middle{size().width / 2, size().height / 2};
    const Rect place{picture.offset.x * stretch.x, picture.offset.y * stretch.y,
                     picture.area.width / picture.density * stretch.x,
                     picture.area.height / picture.density * stretch.y};
    const auto vertexAt = [&](Vec2 point, float opacity) {
        // The sheet holds only `place`, the picture without its transparent border. Points outside
        // are moved to its edge, or their texels would lie beyond the frame's area.
        point = {std::clamp(point.x, place.x, place.right()), std::clamp(point.y, place.y, place.top())};
        const Vec2 texel{picture.area.x + (point.x - place.x) / place.width * picture.area.width,
                         picture.area.y + (place.top() - point.y) / place.height * picture.area.height};
        return Renderer::vertex(toScreen.apply(point),
                                {texel.x / picture.texture->width(), texel.y / picture.texture->height()}, color(),
                                opacity);
    };
    const float half = renderer.pixel() / 2, tiny = 1e-4f;
    // Half of pixel() in the node's own points, since a, b and c, d are the images of its two axes
    // on the screen. With a pixel() of 1 and a scale of 2 it is 0.25. `tiny` prevents a division
    // by zero when the node is scaled to nothing.
    const Vec2 rim{half / std::max(std::hypot(toScreen.a, toScreen.b), tiny),
                   half / std::max(std::hypot(toScreen.c, toScreen.d), tiny)};
    std::array<Vertex, 1 + 2 * kCorners> vertices{};
    auto* next = vertices.data();
    *next++ = vertexAt(middle, alpha);
    for (size_t i = 0; i < kCorners; ++i) {
        const float angle = float(i) * 2 * float(M_PI) / kCorners;
        const Vec2 way{std::cos(angle), std::sin(angle)};
        // The inner vertex must come first, as makeIndices() expects. The two lie evenly on both
        // sides of the true edge, so the fade is one pixel() wide.
        for (const auto& [side, opacity] : {std::pair{-1.0f, alpha}, {1.0f, 0.0f}})
            *next++ =
                vertexAt(middle + Vec2{way.x * (middle.x + side * rim.x), way.y * (middle.y + side * rim.y)}, opacity);
    }
    renderer.drawTriangles(picture.texture.get(), vertices.data(), vertices.size(), indices.data(), indices.size(),
                           grey() ? Effect::Grey : Effect::None);
}
