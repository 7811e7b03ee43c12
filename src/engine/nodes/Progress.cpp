/*
 * Draws a share of a picture, as a bar or as a ring. A bar is the whole stretched picture behind a
 * clip. For a ring, slices() builds triangles around the middle, and drawPart() cuts them to the
 * frame's area with within() and draws what is left. The setters store their values as they come;
 * draw() limits the percentage.
 */
#include "engine/nodes/Progress.h"

#include "engine/nodes/NineSlice.h"
#include "engine/render/Renderer.h"

namespace {

using Outline = std::vector<Vec2>; // the corners of a convex shape

/// Cuts away the part of a shape where `depth` is negative.
template <class Depth> Outline cut(const Outline& shape, Depth depth)
{
    Outline rest;
    for (size_t i = 0; i < shape.size(); ++i) {
        const Vec2 corner = shape[i], next = shape[(i + 1) % shape.size()];
        const float here = depth(corner), there = depth(next);
        if (here >= 0)
            rest.push_back(corner);
        if ((here >= 0) != (there >= 0))
            rest.push_back(corner + (next - corner) * (here / (here - there)));
    }
    return rest;
}

Outline within(const Rect& area, Outline shape)
{
    shape = cut(shape, [&](Vec2 p) { return p.x - area.x; });
    shape = cut(shape, [&](Vec2 p) { return area.right() - p.x; });
    shape = cut(shape, [&](Vec2 p) { return p.y - area.y; });
    return cut(shape, [&](Vec2 p) { return area.top() - p.y; });
}

/// Returns the sector that covers a share of a turn, beginning at the top, in slices of a quarter turn at most.
std::vector<Outline> slices(Size size, float share, bool clockwise)
{
    const Vec2 middle{size.width / 2, size.height / 2};
    // A slice ends in a straight line, which must still pass outside the picture's corners. For 60
    // x 80 the reach is 140, and the line of a quarter turn comes as near as 99, while the corners
    // are 50 away. With half a turn it would run through the middle.
    const float reach = size.width + size.height;
    auto edge = [&](float turned) {
        const float angle = turned * 2 * 3.14159265f;
        return middle + Vec2{std::sin(angle) * (clockwise ? reach : -reach), std::cos(angle) * reach};
    };
    std::vector<Outline> result;
    // A share of 0.6 gives slices from 0 to 0.25, 0.25 to 0.5 and 0.5 to 0.6.
    for (float start = 0; start < share; start += 0.25f)
        result.push_back({middle, edge(start), edge(std::min(start + 0.25f, share))});
    return result;
}

} // namespace

Progress::Progress(const std::string& picture, Kind kind) : kind_(kind)
{
    setAnchor({0.5f, 0.5f});
    setPicture(picture);
}

void Progress::setPicture(const std::string& picture)
{
    // An unknown picture leaves the old one in place. A new one resets the size, even after
    // setSize().
    if (FramePtr found = Pictures::find(picture)) {
        frame_ = std::move(found);
        setSize(frame_->size);
    }
}

void Progress::setKind(Kind kind)
{
    kind_ = kind;
    changed();
}

void Progress::setPercent(float percent)
{
    percent_ = percent;
    changed();
}

void Progress::draw(Renderer& renderer, const Affine& toScreen, float alpha)
{
    if (!frame_ || !(percent_ > 0)) // also true for NaN, the result of 0 / 0
        return;
    // More than 100 percent shows as full, though percent() still returns the larger number.
    const float share = std::min(percent_ / 100, 1.0f);
    const Size box = size();
    if (kind_ == Kind::FromLeft || kind_ == Kind::FromBottom) {
        const bool lies = kind_ == Kind::FromLeft;
        renderer.clipTo(toScreen, {0, 0, box.width * (lies ? share : 1), box.height * (lies ? 1 : share)});
        drawStretched(renderer, *frame_, {}, *this, toScreen, alpha);
        renderer.unclip();
        return;
    }
    const Size whole = frame_->size;
    // The slices are cut in the picture's points and stretched afterwards, so in a stretched ring
    // the angles are stretched, too.
    const Affine stretched = toScreen * Affine{box.width / whole.width, 0, 0, box.height / whole.height, 0, 0};
    for (const Outline& slice : slices(whole, share, kind_ == Kind::Clockwise))
        drawPart(renderer, stretched, alpha, slice);
}

/// Draws the part of the picture that lies within an outline. The outline is in the picture's own points.
void Progress::drawPart(Renderer& renderer, const Affine& toScreen, float alpha, const std::vector<Vec2>& outline) const
{
    const Rect& texels = frame_->area;
    const float density = frame_->density;
    const Rect area{frame_->offset.x, frame_->offset.y, texels.width / density, texels.height / density};
    std::vector<Vertex> corners;
    for (Vec2 point : within(area, outline)) {
        const Vec2 texel{texels.x + (point.x - area.x) * density, texels.y + (area.top() - point.y) * density};
        corners.push_back(Renderer::vertex(toScreen.apply(point),
                                           {texel.x / frame_->texture->width(), texel.y / frame_->texture->height()},
                                           color(), alpha));
    }
    std::vector<uint16_t> indices;
    // The outline is convex, so a fan around corner 0 fills it: four corners give 0 1 2 and 0 2 3.
    // Fewer than three give no triangle.
    for (uint16_t i = 2; i < corners.size(); ++i)
        indices.insert(indices.end(), {0, uint16_t(i - 1), i});
    renderer.drawTriangles(frame_->texture.get(), corners.data(), corners.size(), indices.data(), indices.size(),
                           grey() ? Effect::Grey : Effect::None);
}

Action progressFromTo(float seconds, float from, float to)
{
    // The cast throws std::bad_cast when the action runs on a node that is not a Progress.
    return tween(seconds, from, to,
                 [](Node& node, float percent) { dynamic_cast<Progress&>(node).setPercent(percent); });
}
