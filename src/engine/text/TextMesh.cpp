#include "engine/text/TextMesh.h"

#include "engine/scene/Stage.h"
#include "engine/text/GlyphAtlas.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr size_t kMostQuads = 8192; // letters in one draw call, whose indices have 16 bits

/// The most that a shadow is blurred, as a share of the capitals' height. Blurred further, it could no longer be seen.
constexpr float kMostBlur = 0.35f;

/// How many positions within a pixel a letter can have. Small letters need several, or the gaps between them would look
/// uneven.
float stepsPerPixel(float capitals)
{
    return capitals >= 30 ? 1 : capitals >= 18 ? 2 : 4;
}

Color mixed(Color from, Color to, float share)
{
    share = std::clamp(share, 0.0f, 1.0f);
    auto channel = [&](uint8_t a, uint8_t b) { return int(std::lround(a + (b - a) * share)); };
    return {channel(from.r, to.r), channel(from.g, to.g), channel(from.b, to.b), channel(from.a, to.a)};
}

Color tinted(Color color, Color tint)
{
    return {color.r * tint.r / 255, color.g * tint.g / 255, color.b * tint.b / 255, color.a * tint.a / 255};
}

Affine onPixels(Affine toScreen)
{
    const float density = Stage::get().pixelsPerPoint();
    if (toScreen.b == 0 && toScreen.c == 0) {
        toScreen.tx = std::round(toScreen.tx * density) / density;
        toScreen.ty = std::round(toScreen.ty * density) / density;
    }
    return toScreen;
}

bool fitsPixels(const Affine& toScreen, float density)
{
    const float scale = density / Stage::get().pixelsPerPoint();
    auto fits = [=](float side) { return std::fabs(std::fabs(side) - scale) < 1e-3f; };
    return toScreen.b == 0 && toScreen.c == 0 && fits(toScreen.a) && fits(toScreen.d);
}

const uint16_t* quadIndices()
{
    static const std::vector<uint16_t> indices = [] {
        std::vector<uint16_t> list;
        for (size_t first = 0; first < kMostQuads * 4; first += 4)
            for (int corner : {0, 1, 2, 2, 1, 3})
                list.push_back(uint16_t(first + size_t(corner)));
        return list;
    }();
    return indices.data();
}

} // namespace

TextPaint::TextPaint(const Font& font, Color tint, const TextOutline& ownOutline)
    : top(tinted(font.top, tint)),
      bottom(tinted(font.bottom, tint)),
      outline(ownOutline.width > 0 ? ownOutline : font.outline)
{
}

void TextMesh::setText(ShapedText text)
{
    text_ = std::move(text);
    density_ = 0;
}

void TextMesh::setLook(std::vector<TextPaint> paints, const TextShadow& shadow)
{
    paints_ = std::move(paints);
    shadow_ = shadow;
    density_ = 0;
}

/// Returns the density, in pixels per point, for which letters are drawn. A text at rest gets letters in the size that
/// it has on the screen. While a text grows or shrinks, its letters are drawn in its natural size and then scaled:
/// otherwise each frame would need new letters.
float TextMesh::densityFor(const Affine& toScreen)
{
    const float density = Stage::get().pixelsPerPoint();
    const float exact = std::sqrt(std::fabs(toScreen.a * toScreen.d - toScreen.b * toScreen.c));
    const float scale = std::max(std::round(exact * 1024) / 1024, 0.1f); // rounded: rotating changes the last digits
    if (scale == lastScale_)
        return density * scale;
    lastScale_ = scale;
    Stage::get().requestDrawing(); // if the text is at rest now, the next frame needs letters of its size
    return density;
}

bool TextMesh::ready(float density) const
{
    auto gone = [](const Batch& batch) { return batch.page.expired(); };
    return density_ == density && std::none_of(batches_.begin(), batches_.end(), gone);
}

void TextMesh::build(float density)
{
    density_ = density;
    quads_.clear();
    batches_.clear();
    if (shadow_.color.a > 0)
        for (const ShapedText::Glyph& glyph : text_.glyphs)
            addShadow(glyph);
    for (const ShapedText::Glyph& glyph : text_.glyphs)
        if (paints_[glyph.run].outline.width > 0)
            addOutline(glyph);
    for (const ShapedText::Glyph& glyph : text_.glyphs)
        addFace(glyph);
}

GlyphLook TextMesh::lookOf(const ShapedText::Glyph& glyph, Vec2& pixel) const
{
    GlyphLook look{glyph.font, glyph.id, text_.scale * density_};
    float steps = stepsPerPixel(text_.capitals * density_);
    float x = std::round(glyph.position.x * density_ * steps) / steps;
    pixel = {std::floor(x), std::round(glyph.position.y * density_)};
    look.shift = x - pixel.x;
    return look;
}

void TextMesh::addShadow(const ShapedText::Glyph& glyph)
{
    Vec2 pixel;
    GlyphLook look = lookOf(glyph, pixel);
    if (!GlyphAtlas::get().find(look).colored)
        look.outline = paints_[glyph.run].outline.width * density_;
    look.blur = std::min(shadow_.blur, kMostBlur * text_.capitals) * density_;
    look.shadow = true;
    Vec2 offset{std::round(shadow_.offset.x * density_), std::round(shadow_.offset.y * density_)};
    add(look, pixel + offset, shadow_.color, shadow_.color);
}

void TextMesh::addOutline(const ShapedText::Glyph& glyph)
{
    Vec2 pixel;
    GlyphLook look = lookOf(glyph, pixel);
    if (GlyphAtlas::get().find(look).colored)
        return;
    const TextPaint& paint = paints_[glyph.run];
    look.outline = paint.outline.width * density_;
    add(look, pixel, paint.outline.color, paint.outline.color);
}

void TextMesh::addFace(const ShapedText::Glyph& glyph)
{
    Vec2 pixel;
    GlyphLook look = lookOf(glyph, pixel);
    const GlyphImage& image = GlyphAtlas::get().find(look);
    const TextPaint& paint = paints_[glyph.run];
    if (image.colored) {
        add(look, pixel, {255, 255, 255, paint.top.a}, {255, 255, 255, paint.bottom.a});
        return;
    }
    auto colorAt = [&](float y) {
        return paint.top == paint.bottom ? paint.top : mixed(paint.bottom, paint.top, y / (text_.capitals * density_));
    };
    add(look, pixel, colorAt(image.place.top()), colorAt(image.place.y));
}

void TextMesh::add(const GlyphLook& look, Vec2 pixel, Color top, Color bottom)
{
    const GlyphImage& image = GlyphAtlas::get().find(look);
    if (!image.page)
        return;
    if (batches_.empty() || batches_.back().page.lock() != image.page ||
        quads_.size() % kMostQuads == 0) // a draw call takes no more than kMostQuads
        batches_.push_back({image.page, 0});
    const float texel = 1 / float(image.page->texture.width());
    const Rect& texels = image.texels;
    quads_.push_back({{(pixel.x + image.place.x) / density_, (pixel.y + image.place.y) / density_,
                       image.place.width / density_, image.place.height / density_},
                      {texels.x * texel, texels.y * texel, texels.width * texel, texels.height * texel},
                      top,
                      bottom});
    batches_.back().end = quads_.size();
}

Rect TextMesh::reach() const
{
    float border = 2 * text_.capitals + shadow_.offset.length() + shadow_.blur;
    return {-border, -border, text_.size.width + 2 * border, text_.size.height + 2 * border};
}

void TextMesh::draw(Renderer& renderer, const Affine& toScreen, float alpha, Effect effect)
{
    if (alpha <= 0 || text_.glyphs.empty() || !toScreen.bounds(reach()).intersects(renderer.visibleArea()))
        return;
    const float density = densityFor(toScreen);
    // The second attempt is for texts whose last letters have displaced the first ones from the atlas.
    for (int attempt = 0; attempt < 2 && !ready(density); ++attempt)
        build(density);
    const Affine exact = onPixels(toScreen);
    size_t begin = 0;
    for (const Batch& batch : batches_) {
        if (auto page = batch.page.lock()) {
            GlyphAtlas::get().use(*page);
            drawBatch(renderer, exact, alpha, effect, *page, begin, batch.end);
        }
        begin = batch.end;
    }
}

void TextMesh::drawBatch(Renderer& renderer, const Affine& toScreen, float alpha, Effect effect, const GlyphPage& page,
                         size_t begin, size_t end) const
{
    static std::vector<Vertex> vertices;
    vertices.clear();
    // Leaves out the letters' transparent borders where the letters lie exactly on the screen's pixels. Elsewhere, the
    // borders smooth the letters' edges.
    const float border = fitsPixels(toScreen, density_) ? 1 / float(page.texture.width()) : 0;
    for (size_t i = begin; i < end; ++i) {
        const auto& [place, texels, top, bottom] = quads_[i];
        auto corner = [&, &place = place, &texels = texels](float right, float up, Vertex vertex) {
            const Vec2 point = toScreen.apply({place.x + right * place.width, place.y + up * place.height});
            vertex.x = point.x;
            vertex.y = point.y;
            vertex.u = texels.x + right * texels.width;
            vertex.v = texels.y + (1 - up) * texels.height;
            vertices.push_back(vertex);
        };
        const Vertex low = Renderer::vertex({}, {}, bottom, alpha);
        const Vertex high = top == bottom ? low : Renderer::vertex({}, {}, top, alpha);
        const float x = border / texels.width, y = border / texels.height;
        corner(x, y, low);
        corner(1 - x, y, low);
        corner(x, 1 - y, high);
        corner(1 - x, 1 - y, high);
    }
    renderer.drawTriangles(&page.texture, vertices.data(), vertices.size(), quadIndices(), (end - begin) * 6, effect);
}
