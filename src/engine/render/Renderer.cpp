/*
 * Collects triangles in batches and sends them to OpenGL ES as late as possible. The drawing calls
 * go through Impl::add, which drops what the clips hide or whose texture is not there, and
 * Impl::put, which names the texture and notes the triangles for comparison; flush() then draws
 * them to the newest entry of `surfaces`. The first entry is the window, and beginTarget and
 * endTarget push and pop pictures above it. When a frame's triangles all still wait at its end,
 * endFrame may redraw only the changed areas, into a kept copy.
 */
#include "engine/render/Renderer.h"

#include "engine/render/Batches.h"
#include "engine/render/Changes.h"
#include "engine/render/GraphicsBin.h"
#include "engine/render/Painter.h"

#include <SDL_opengles2.h>
#include <cmath>
#include <cstring>
#include <stdexcept>
#include <utility>

namespace {

Renderer* current_ = nullptr;

// Corners 0 to 3 are lower left, lower right, upper left and upper right, and the triangles share
// the diagonal from 1 to 2; whoever fills the vertices must keep this order.
constexpr uint16_t kQuad[] = {0, 1, 2, 2, 1, 3};

// True when a rectangle stays parallel to the screen's edges, also after a quarter turn, so that
// its bounds are exactly its shape. The tolerance grows with the map: with a = d = 2 and b = c = 0
// it is 0.0004.
bool isUpright(const Affine& map)
{
    const float tiny = 1e-4f * (std::fabs(map.a) + std::fabs(map.b) + std::fabs(map.c) + std::fabs(map.d));
    return (std::fabs(map.b) <= tiny && std::fabs(map.c) <= tiny) ||
           (std::fabs(map.a) <= tiny && std::fabs(map.d) <= tiny);
}

} // namespace

struct Renderer::Impl {
    std::shared_ptr<GraphicsBin> bin = std::make_shared<GraphicsBin>();
    Painter painter;
    Batches batches;
    std::vector<Surface> surfaces;

    Changes changes;
    /// Whether all of the frame still waits in `batches`, so that it can be compared with the last one.
    bool isWhole = false;
    bool standsStill = false;
    /// A copy of the last frame, made when the picture stands still: see drawChanges. It is kept as long as the window
    /// has its size, since allocating it again and again would fragment the memory.
    TexturePtr kept;
    bool isKeptOld = true;
    int gaps = 0;

    Texture white{[] {
        Image dot(1, 1);
        dot.pixels.assign(4, 255);
        return dot;
    }()};

    Surface& surface() { return surfaces.back(); }
    Vertex* add(Look look, const Texture* texture, const Rect& bounds, size_t vertexCount, const uint16_t* list,
                size_t indexCount);
    void fill(const std::optional<Clips::Fill>& fill);
    Vertex* put(const Look& look, const Texture& texture, const Rect& bounds, size_t vertexCount, const uint16_t* list,
                size_t indexCount);
    void startSurface();
    void flush();
    void drawChanges(std::vector<Rect> areas);
    void keepFrames(const Surface& window);
};

Renderer::Renderer() : impl_(std::make_unique<Impl>())
{
    GLint window = 0; // the window's framebuffer; on some phones, it is not 0
    glGetIntegerv(GL_FRAMEBUFFER_BINDING, &window);
    impl_->surfaces.push_back({nullptr, GLuint(window), 1, 1, {1, 1}, Clips({1, 1})});
    current_ = this;
}

// The bin is closed before Impl's own textures, `white` and `kept`, are destroyed: their Gpu then
// adds no names to a bin that nobody empties any more.
Renderer::~Renderer()
{
    current_ = nullptr;
    impl_->bin->empty();
    impl_->bin->closed = true;
}

Renderer* Renderer::current()
{
    return current_;
}

void Renderer::beginFrame(Size visible, Size pixels)
{
    Surface& window = impl_->surfaces.front();
    if (impl_->kept && (impl_->kept->width() != int(pixels.width) || impl_->kept->height() != int(pixels.height)))
        impl_->kept.reset();
    window = {nullptr, window.framebuffer, int(pixels.width), int(pixels.height), visible, Clips(visible)};
    impl_->surfaces.resize(1, window);
    impl_->painter.drawCalls = 0;
    impl_->changes.begin();
    impl_->isWhole = true;
    impl_->startSurface();
    glClearColor(0, 0, 0, 1);
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
}

void Renderer::endFrame()
{
    // Reset first, so that a frame that was flushed in part counts as moving, and two still frames
    // in a row are needed again.
    const bool stoodStill = std::exchange(impl_->standsStill, false);
    if (impl_->isWhole) {
        constexpr float kFew = 0.25f; // share of the window: if less changes, the picture stands still
        const Size window = impl_->surface().points;
        const std::vector<Rect> areas = impl_->changes.find(impl_->batches.vertices());
        float changed = 0;
        for (const Rect& area : areas)
            changed += area.width * area.height;
        // In a window of 400 x 300 points the limit is 30000: two changed areas of 100 x 100 stay
        // below it, while one of 200 x 150 reaches it and counts as moving.
        impl_->standsStill = changed < kFew * window.width * window.height;
        if (impl_->standsStill && stoodStill)
            return impl_->drawChanges(areas);
    }
    impl_->isKeptOld = true;
    impl_->flush();
}

void Renderer::Impl::keepFrames(const Surface& window)
{
    isKeptOld = true;
    kept.reset(new Texture(window.width, window.height));
    glBindTexture(GL_TEXTURE_2D, kept->name(bin));
    for (GLenum filter : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER})
        glTexParameteri(GL_TEXTURE_2D, filter, GL_NEAREST); // makes copying to the window twice as fast
}

/// Draws what has changed into a copy of the last frame, and copies the whole to the window. Most of a match stands
/// still while it waits for a tap, and this saves much time where the processor has to colour the pixels.
void Renderer::Impl::drawChanges(std::vector<Rect> areas)
{
    const Surface window = surface();
    const Rect whole{0, 0, window.points.width, window.points.height};
    if (!kept)
        keepFrames(window);
    // The waiting triangles make up the full frame, so an outdated copy can be rebuilt from them
    // alone. Otherwise `areas` may be empty, and the copy just goes to the window again.
    if (std::exchange(isKeptOld, false))
        areas = {whole};
    surfaces.push_back(
        {kept, kept->framebuffer(bin), window.width, window.height, window.points, Clips(window.points)});
    painter.bind(surface());
    painter.load(batches);
    for (const Rect& area : areas) {
        painter.clear(surface(), area);
        painter.draw(batches, surface(), area);
    }
    surfaces.pop_back();
    startSurface();
    // Keeps put() from noting the copied picture as part of the frame.
    isWhole = false;
    const Rect texels{0, 0, float(window.width), float(window.height)};
    current_->drawImage(*kept, texels, {}, whole, Color::white(), 1, Effect::None, Blend::Replace);
    flush();
}

int Renderer::gaps() const
{
    return impl_->gaps;
}

int Renderer::drawCalls() const
{
    return impl_->painter.drawCalls;
}

float Renderer::pixel() const
{
    return impl_->surface().points.width / float(impl_->surface().width);
}

// ---- Triangles

Vertex Renderer::vertex(Vec2 position, Vec2 texture, Color color, float alpha)
{
    // With red 200, color.a 128 and `alpha` 0.5, the share is about 0.251, so red becomes 50 and
    // the vertex's alpha 64. `alpha` must stay between 0 and 1, or the results would not fit into
    // uint8_t.
    const float share = alpha * color.a / 255;
    auto channel = [=](int value) { return uint8_t(value * share + 0.5f); };
    return {position.x,       position.y,       texture.x,        texture.y,
            channel(color.r), channel(color.g), channel(color.b), channel(255)};
}

void Renderer::prepare(const Texture& texture)
{
    texture.name(impl_->bin);
}

void Renderer::drawImage(const Texture& texture, const Rect& texels, const Affine& toScreen, const Rect& place,
                         Color color, float alpha, Effect effect, Blend blend)
{
    Vertex corner = vertex({}, {}, color, alpha);
    if (corner.a == 0)
        return;
    // Replace is only right where all pixels end up opaque: a disc has a smooth edge, and a colour
    // or texture with alpha has to mix with what lies below.
    if (blend == Blend::Normal && effect != Effect::Disc && corner.a == 255 && texture.opaque())
        blend = Blend::Replace;
    Vertex* out = impl_->add({0, effect, blend}, &texture, toScreen.bounds(place), 4, kQuad, 6);
    if (!out)
        return;
    const float left = texels.x / texture.width(), right = texels.right() / texture.width();
    // Texels count from the upper edge: in a texture 200 high, y = 50 and height = 100 give 0.25
    // for the upper side and 0.75 for the lower. Hence place.y, the lower edge on the screen, gets
    // `bottom`.
    const float top = texels.y / texture.height(), bottom = texels.top() / texture.height();
    auto put = [&](float x, float y, float u, float v) {
        const Vec2 point = toScreen.apply({x, y});
        corner.x = point.x;
        corner.y = point.y;
        corner.u = u;
        corner.v = v;
        *out++ = corner;
    };
    put(place.x, place.y, left, bottom);
    put(place.right(), place.y, right, bottom);
    put(place.x, place.top(), left, top);
    put(place.right(), place.top(), right, top);
}

void Renderer::drawColor(const Affine& toScreen, const Rect& place, Color color, float alpha)
{
    // Any place in the texture will do, as `white` has a single texel. Since it is opaque, a full
    // colour even gets Blend::Replace.
    drawImage(impl_->white, {}, toScreen, place, color, alpha);
}

void Renderer::drawTriangles(const Texture* texture, const Vertex* vertices, size_t vertexCount,
                             const uint16_t* indices, size_t indexCount, Effect effect, Blend blend)
{
    if (vertexCount == 0 || indexCount == 0)
        return;
    float left = vertices[0].x, right = left, bottom = vertices[0].y, top = bottom;
    for (size_t i = 1; i < vertexCount; ++i) {
        left = std::min(left, vertices[i].x);
        right = std::max(right, vertices[i].x);
        bottom = std::min(bottom, vertices[i].y);
        top = std::max(top, vertices[i].y);
    }
    const Rect bounds{left, bottom, right - left, top - bottom};
    if (Vertex* out = impl_->add({0, effect, blend}, texture, bounds, vertexCount, indices, indexCount))
        memcpy(out, vertices, vertexCount * sizeof(Vertex));
}

/// Makes room for vertices, which the caller fills in. Returns null when they would not show.
Vertex* Renderer::Impl::add(Look look, const Texture* texture, const Rect& bounds, size_t vertexCount,
                            const uint16_t* list, size_t indexCount)
{
    // Asked before the texture, so that `gaps` counts only pictures that the clips let through.
    if (!surface().clips.admit(bounds, look))
        return nullptr;
    if (texture && !texture->isThere()) {
        ++gaps;
        return nullptr;
    }
    // Must precede put(), since flushing empties the batches and would drop vertices just
    // reserved. For the same reason the caller fills them before it adds anything else.
    if (!batches.hasRoomFor(vertexCount))
        flush();
    return put(look, texture ? *texture : white, surface().clips.visible() & bounds, vertexCount, list, indexCount);
}

Vertex* Renderer::Impl::put(const Look& look, const Texture& texture, const Rect& bounds, size_t vertexCount,
                            const uint16_t* list, size_t indexCount)
{
    Look named = look;
    named.texture = texture.name(bin);
    // Only the window's triangles are compared with the last frame. This comes before batches.add,
    // while vertexCount() is still the index of the first new vertex. The version reveals a
    // texture whose pixels changed though its place did not.
    if (isWhole && surfaces.size() == 1)
        changes.add(look, texture.version_, bounds, batches.vertexCount(), vertexCount);
    return batches.add(named, bounds, vertexCount, list, indexCount);
}

void Renderer::Impl::fill(const std::optional<Clips::Fill>& fill)
{
    if (!fill)
        return;
    if (!batches.hasRoomFor(4))
        flush();
    const Rect& area = fill->area;
    Vertex* out = put(fill->look, white, area, 4, kQuad, 6);
    for (Vec2 corner : {Vec2{area.x, area.y}, {area.right(), area.y}, {area.x, area.top()}, {area.right(), area.top()}})
        *out++ = vertex(corner, {}, Color::white(), 1);
}

void Renderer::Impl::flush()
{
    if (batches.size() > 0) {
        // Triangles already drawn to the window can no longer be compared at the end of the frame;
        // those drawn to a picture leave the window's frame whole.
        isWhole = isWhole && surfaces.size() > 1;
        painter.load(batches);
        painter.draw(batches, surface(), Look::kEverywhere);
    }
    batches.begin(surface().points);
    // Only after drawing: waiting triangles hold mere texture names, so a texture destroyed
    // meanwhile must keep its name until they are drawn.
    bin->empty();
}

// ---- Clips

void Renderer::clipTo(const Affine& toScreen, const Rect& area)
{
    Clips& clips = impl_->surface().clips;
    // Bounds fit an upright rectangle exactly. A tilted one needs a stencil of its own, but while
    // another is being shaped, its larger bounds have to do.
    if (isUpright(toScreen) || clips.shaping()) {
        clips.addRectangle(toScreen.bounds(area));
        return;
    }
    beginStencil(0, false);
    drawColor(toScreen, area, Color::white(), 1);
    useStencil();
}

void Renderer::unclip()
{
    impl_->fill(impl_->surface().clips.end());
}

void Renderer::beginStencil(float alphaThreshold, bool inverted)
{
    impl_->fill(impl_->surface().clips.beginStencil(alphaThreshold, inverted));
}

void Renderer::useStencil()
{
    impl_->surface().clips.useStencil();
}

void Renderer::endStencil()
{
    unclip();
}

Rect Renderer::visibleArea() const
{
    return impl_->surface().clips.visible();
}

// ---- Pictures

/// Directs what is drawn from now on to the newest surface. Triangles that still wait are lost: draw them first.
void Renderer::Impl::startSurface()
{
    batches.begin(surface().points);
    painter.bind(surface());
}

void Renderer::beginTarget(Size points, float density, const TexturePtr& keep)
{
    // startSurface() below drops waiting triangles, and these still belong to the surface in use
    // so far.
    impl_->flush();
    TexturePtr picture = keep;
    if (!picture) {
        // Rounds up, so 10.2 points at density 2 take 21 pixels; the limit of 1 gives even an
        // empty size a valid texture.
        auto pixels = [=](float length) {
            return std::clamp(int(std::ceil(length * density)), 1, Image::kLongestSide);
        };
        picture.reset(new Texture(pixels(points.width), pixels(points.height)));
    }
    // The pixels are about to change, so triangles that show this picture must not pass for those
    // of the last frame.
    picture->renew();
    const GLuint framebuffer = picture->framebuffer(impl_->bin);
    impl_->surfaces.push_back({picture, framebuffer, picture->width(), picture->height(), points, Clips(points)});
    impl_->startSurface();
    glClearColor(0, 0, 0, 0);
    // A given picture keeps its colours, so that drawing adds to them, but a stencil left from
    // earlier drawing has to go in either case.
    glClear(GL_STENCIL_BUFFER_BIT | (keep ? 0 : GL_COLOR_BUFFER_BIT));
}

TexturePtr Renderer::endTarget()
{
    impl_->flush();
    if (impl_->surfaces.size() < 2)
        throw std::logic_error("no picture is being drawn");
    TexturePtr picture = impl_->surface().picture;
    impl_->surfaces.pop_back();
    impl_->startSurface();
    return picture;
}

Image Renderer::read(const Texture& target)
{
    impl_->flush();
    Image image(target.width(), target.height());
    glBindFramebuffer(GL_FRAMEBUFFER, target.framebuffer(impl_->bin));
    glReadPixels(0, 0, image.width, image.height, GL_RGBA, GL_UNSIGNED_BYTE, image.pixels.data());
    glBindFramebuffer(GL_FRAMEBUFFER, impl_->surface().framebuffer);
    return image;
}

Image Renderer::readScreen()
{
    impl_->flush();
    const Surface& window = impl_->surfaces.front();
    Image upsideDown(window.width, window.height), image(window.width, window.height);
    glBindFramebuffer(GL_FRAMEBUFFER, window.framebuffer);
    glReadPixels(0, 0, image.width, image.height, GL_RGBA, GL_UNSIGNED_BYTE, upsideDown.pixels.data());
    glBindFramebuffer(GL_FRAMEBUFFER, impl_->surface().framebuffer);
    // OpenGL delivers the lowest row first, while an Image begins with the uppermost: of 100 rows,
    // row 0 comes from row 99.
    for (int y = 0; y < image.height; ++y)
        memcpy(image.at(0, y), upsideDown.at(0, image.height - 1 - y), size_t(image.width) * 4);
    // Alpha left in the window by blending would make the picture partly transparent.
    for (size_t i = 3; i < image.pixels.size(); i += 4)
        image.pixels[i] = 255;
    return image;
}
