#include "engine/text/GlyphPainter.h"

#include <pango/pangocairo.h>

#include <algorithm>
#include <cmath>
#include <memory>

namespace {

template <auto destroy> struct Destroy {
    template <class T> void operator()(T* object) const { destroy(object); }
};
using ScaledFont = std::unique_ptr<cairo_scaled_font_t, Destroy<cairo_scaled_font_destroy>>;
using Surface = std::unique_ptr<cairo_surface_t, Destroy<cairo_surface_destroy>>;
using Context = std::unique_ptr<cairo_t, Destroy<cairo_destroy>>;

ScaledFont scaled(PangoFont* font, float scale)
{
    cairo_scaled_font_t* plain = pango_cairo_font_get_scaled_font(PANGO_CAIRO_FONT(font));
    cairo_matrix_t size, identity;
    cairo_scaled_font_get_font_matrix(plain, &size);
    cairo_matrix_scale(&size, scale, scale);
    cairo_matrix_init_identity(&identity);
    std::unique_ptr<cairo_font_options_t, Destroy<cairo_font_options_destroy>> options(cairo_font_options_create());
    cairo_scaled_font_get_font_options(plain, options.get());
    return ScaledFont(
        cairo_scaled_font_create(cairo_scaled_font_get_font_face(plain), &size, &identity, options.get()));
}

/// The radius of each of three blurs that together reach as far as `blur`.
int blurRadius(float blur)
{
    return blur > 0 ? std::max(1, int(std::lround(blur / 3))) : 0;
}

void blurLine(uint8_t* line, int count, int step, int radius)
{
    static std::vector<uint8_t> before;
    before.assign(size_t(count + 2 * radius), 0);
    for (int i = 0; i < count; ++i)
        before[size_t(i + radius)] = line[i * step];
    int sum = 0, width = 2 * radius + 1;
    for (int i = 0; i < width - 1; ++i)
        sum += before[size_t(i)];
    for (int i = 0; i < count; ++i) {
        sum += before[size_t(i + width - 1)];
        line[i * step] = uint8_t((sum + width / 2) / width);
        sum -= before[size_t(i)];
    }
}

void blur(std::vector<uint8_t>& alpha, int width, int height, int radius)
{
    for (int round = 0; round < 3 && radius > 0; ++round) {
        for (int y = 0; y < height; ++y)
            blurLine(&alpha[size_t(y) * width], width, 1, radius);
        for (int x = 0; x < width; ++x)
            blurLine(&alpha[size_t(x)], height, width, radius);
    }
}

void draw(cairo_surface_t* surface, cairo_scaled_font_t* font, const cairo_glyph_t& glyph, float outline)
{
    Context cairo(cairo_create(surface));
    cairo_set_scaled_font(cairo.get(), font);
    cairo_set_source_rgb(cairo.get(), 1, 1, 1);
    if (outline <= 0) {
        cairo_show_glyphs(cairo.get(), &glyph, 1);
        return;
    }
    cairo_glyph_path(cairo.get(), &glyph, 1);
    cairo_set_line_width(cairo.get(), outline * 2);
    cairo_set_line_join(cairo.get(), CAIRO_LINE_JOIN_ROUND);
    cairo_stroke_preserve(cairo.get());
    cairo_fill(cairo.get());
}

/// Copies a surface into an image, and sets `colored` if it has colours. Cairo's pixels are numbers of alpha, red,
/// green and blue, from the highest byte to the lowest.
Image read(cairo_surface_t* surface, bool& colored)
{
    cairo_surface_flush(surface);
    Image image(cairo_image_surface_get_width(surface), cairo_image_surface_get_height(surface));
    for (int y = 0; y < image.height; ++y) {
        const auto* row = reinterpret_cast<const uint32_t*>(cairo_image_surface_get_data(surface) +
                                                            y * cairo_image_surface_get_stride(surface));
        for (int x = 0; x < image.width; ++x) {
            uint8_t* pixel = image.at(x, y);
            for (int channel = 0; channel < 4; ++channel)
                pixel[channel] = uint8_t(row[x] >> (channel == 3 ? 24 : 16 - 8 * channel));
            colored |= pixel[0] != pixel[3] || pixel[1] != pixel[3] || pixel[2] != pixel[3];
        }
    }
    return image;
}

void turnIntoShadow(Image& image, int radius)
{
    std::vector<uint8_t> alpha(size_t(image.width) * image.height);
    for (size_t i = 0; i < alpha.size(); ++i)
        alpha[i] = image.pixels[i * 4 + 3];
    blur(alpha, image.width, image.height, radius);
    for (size_t i = 0; i < image.pixels.size(); ++i)
        image.pixels[i] = alpha[i / 4];
}

Rect visiblePart(const Image& image)
{
    int left = image.width, right = 0, top = image.height, bottom = 0;
    for (int y = 0; y < image.height; ++y)
        for (int x = 0; x < image.width; ++x)
            if (image.at(x, y)[3] > 0) {
                left = std::min(left, x);
                right = std::max(right, x + 1);
                top = std::min(top, y);
                bottom = y + 1;
            }
    return {float(left), float(top), float(right - left), float(bottom - top)};
}

/// Cuts the image down to the letter and a border of one transparent pixel. Cairo moves letters by fractions of a
/// pixel, so what it says about their size is not exact. `scale`: pixels of the screen per pixel of the image.
void cut(PaintedGlyph& glyph, float scale)
{
    const Rect ink = visiblePart(glyph.image);
    if (ink.empty()) {
        glyph = {};
        return;
    }
    const Rect whole{0, 0, float(glyph.image.width), float(glyph.image.height)};
    const Rect part = Rect{ink.x - 1, ink.y - 1, ink.width + 2, ink.height + 2} & whole;
    Image image(int(part.width), int(part.height));
    for (int y = 0; y < image.height; ++y)
        std::copy_n(glyph.image.at(int(part.x), int(part.y) + y), size_t(image.width) * 4, image.at(0, y));
    glyph.place = {glyph.place.x + part.x * scale, glyph.place.top() - part.top() * scale, part.width * scale,
                   part.height * scale};
    glyph.image = std::move(image);
}

} // namespace

PaintedGlyph paintGlyph(const GlyphLook& look, int longestSide)
{
    for (float shrink = 1;; shrink *= 2) {
        ScaledFont font = scaled(look.font, look.scale / shrink);
        cairo_glyph_t glyph{look.id, look.shift / shrink, 0};
        cairo_text_extents_t ink;
        cairo_scaled_font_glyph_extents(font.get(), &glyph, 1, &ink);
        if (ink.width <= 0 || ink.height <= 0)
            return {};
        int radius = blurRadius(look.blur / shrink);
        double border = 2 + 3 * radius + std::ceil(look.outline / shrink);
        int left = int(std::floor(glyph.x + ink.x_bearing - border));
        int top = int(std::floor(ink.y_bearing - border));
        int width = int(std::ceil(glyph.x + ink.x_bearing + ink.width + border)) - left;
        int height = int(std::ceil(ink.y_bearing + ink.height + border)) - top;
        if (std::max(width, height) > longestSide)
            continue;

        PaintedGlyph painted;
        painted.place = {left * shrink, -(top + height) * shrink, width * shrink, height * shrink};
        glyph.x -= left;
        glyph.y -= top;
        Surface surface(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width, height));
        draw(surface.get(), font.get(), glyph, look.outline / shrink);
        painted.image = read(surface.get(), painted.colored);
        if (look.shadow)
            turnIntoShadow(painted.image, radius);
        cut(painted, shrink);
        return painted;
    }
}
