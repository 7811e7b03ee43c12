/*
 * Makes the texture of an SVG and the JSON that goes with it. `makeSheet` has the frames rendered
 * in parallel, cuts each to what is visible, packs these areas into one texture and notes where
 * each lies. Texels count from the top, points from the bottom, and the density converts between
 * them. An SVG without frames becomes one picture, whole and uncut.
 */
#include "Sheet.h"

#include "Packer.h"
#include "Parallel.h"
#include "SvgRenderer.h"

#include <nlohmann/json.hpp>

#include <algorithm>

namespace {

// The longest side that every phone can take.
constexpr int kLargestTexture = 4096;
// A client hands each sheet to its graphics system in one piece, and stands still meanwhile.
constexpr size_t kMostBytes = 16 << 20;
// Around each frame, so two texels between neighbours.
constexpr int kMargin = 1;

struct DrawnFrame {
    PlainSvg svg;
    Picture picture{0, 0};
    /// What is left without the transparent border.
    Box area;
};

Box visibleArea(const Picture& picture)
{
    // Inside out to begin with, so that the first visible pixel sets all four; `right` stays -1
    // when there is none.
    int left = picture.width, right = -1, top = picture.height, bottom = -1;
    for (int y = 0; y < picture.height; ++y)
        for (int x = 0; x < picture.width; ++x)
            if (picture.at(x, y) >> 24) {
                left = std::min(left, x);
                right = std::max(right, x);
                top = std::min(top, y);
                bottom = y;
            }
    // Both ends count: columns 3 to 7 make a width of 5.
    return right < 0 ? Box() : Box{right + 1 - left, bottom + 1 - top, left, top};
}

/// Copies the visible area with its margin. Where the picture goes on to the edge of its frame, the margin repeats the
/// edge, so that tiles that are drawn scaled meet without a seam.
void paste(const DrawnFrame& frame, const Box& place, Picture& texture)
{
    const Picture& picture = frame.picture;
    for (int y = 0; y < place.height; ++y)
        for (int x = 0; x < place.width; ++x) {
            // Position 0 lies a texel before the area: an area from column 3 reads column 2, which
            // is transparent, one from column 0 reads column 0 again.
            const int fromX = std::clamp(frame.area.x + x - kMargin, 0, picture.width - 1);
            const int fromY = std::clamp(frame.area.y + y - kMargin, 0, picture.height - 1);
            texture.at(place.x + x, place.y + y) = picture.at(fromX, fromY);
        }
}

nlohmann::json describe(const DrawnFrame& frame, const Box& place, double density)
{
    const PlainSvg& svg = frame.svg;
    // Points from the lower edge of the frame up to the area: with a height of 50, a density of 2
    // and an area that ends at row 90, 50 - 45 = 5.
    const double bottom = svg.height - (frame.area.y + frame.area.height) / density;
    nlohmann::json description{{"area", {place.x + kMargin, place.y + kMargin, frame.area.width, frame.area.height}},
                               {"size", {svg.width, svg.height}},
                               {"offset", {frame.area.x / density, bottom}}};
    if (svg.cornerWidth > 0)
        description["middle"] = {svg.cornerWidth, svg.cornerHeight, svg.width - 2 * svg.cornerWidth,
                                 svg.height - 2 * svg.cornerHeight};
    return description;
}

Picture render(const SvgExpander& svg, const PlainSvg& picture)
{
    try {
        return renderSvg(picture, svg.density());
    } catch (const std::exception& fault) {
        throw svg.problem(picture.name, fault.what());
    }
}

std::vector<DrawnFrame> draw(SvgExpander& svg, unsigned threads)
{
    std::vector<DrawnFrame> frames;
    for (PlainSvg& frame : svg.frames())
        frames.push_back({std::move(frame)});
    // The SVG is expanded before the threads start, since `frames` changes the expander. Each call
    // then writes only to its own element, and the vector keeps its size.
    inParallel(frames.size(), threads, [&](size_t i) {
        DrawnFrame& frame = frames[i];
        frame.picture = render(svg, frame.svg);
        frame.area = visibleArea(frame.picture);
        if (frame.area.width == 0)
            throw svg.problem(frame.svg.name, frame.svg.name + " shows nothing");
    });
    return frames;
}

} // namespace

SheetFiles makeSheet(SvgExpander& svg, unsigned threads)
{
    const std::vector<DrawnFrame> frames = draw(svg, threads);
    if (frames.empty())
        return {encodePng(render(svg, svg.whole())),
                svg.density() == 1 ? "" : nlohmann::json{{"density", svg.density()}}.dump()};

    // In the order of the frames, because the loop below pairs both by index.
    std::vector<Box> places;
    for (const DrawnFrame& frame : frames)
        places.push_back({frame.area.width + 2 * kMargin, frame.area.height + 2 * kMargin});
    const std::optional<Box> page = pack(places, kLargestTexture);
    if (!page)
        throw svg.problem("", "the frames don't fit into one texture: split the sheet");
    // 2048 by 2048 texels take exactly 16 MB and pass.
    if (size_t(page->width) * page->height * sizeof(uint32_t) > kMostBytes)
        throw svg.problem("", "the sheet takes more than 16 MB of memory: split it");

    Picture texture(page->width, page->height);
    nlohmann::json sheet{{"density", svg.density()}, {"frames", nlohmann::json::object()}};
    for (size_t i = 0; i < frames.size(); ++i) {
        paste(frames[i], places[i], texture);
        sheet["frames"][frames[i].svg.name] = describe(frames[i], places[i], svg.density());
    }
    return {encodePng(texture), sheet.dump()};
}
