/*
 * Draws one emoji with Pango onto a square picture and encodes it, after checking that the font
 * really has it.
 */
#include "Emoji.h"

#include "Picture.h"

#include <pango/pangocairo.h>

#include <memory>

namespace {

// The font holds bitmaps of 136 x 128 texels, which this size shows as they are.
constexpr int kFontSize = 109, kSide = 136;

struct Unref {
    void operator()(void* object) const { g_object_unref(object); }
};

std::unique_ptr<PangoLayout, Unref> layoutOf(cairo_t* canvas, const std::string& emoji)
{
    std::unique_ptr<PangoLayout, Unref> layout(pango_cairo_create_layout(canvas));
    PangoFontDescription* font = pango_font_description_from_string("Noto Color Emoji");
    // An absolute size is in device units, so the resolution set for fonts does not scale the
    // bitmaps.
    pango_font_description_set_absolute_size(font, kFontSize * PANGO_SCALE);
    pango_layout_set_font_description(layout.get(), font);
    pango_font_description_free(font);
    PangoAttrList* attributes = pango_attr_list_new();
    // Without fallback a glyph the font lacks counts as unknown instead of coming from another
    // font; emojiPng() relies on this. The list takes over the attribute, so only the list is
    // released.
    pango_attr_list_insert(attributes, pango_attr_fallback_new(false));
    pango_layout_set_attributes(layout.get(), attributes);
    pango_attr_list_unref(attributes);
    pango_layout_set_text(layout.get(), emoji.c_str(), -1);
    return layout;
}

} // namespace

std::string emojiPng(const std::string& emoji)
{
    Picture picture(kSide, kSide);
    const Canvas canvas(picture);
    const auto layout = layoutOf(canvas.get(), emoji);
    if (emoji.empty() || pango_layout_get_unknown_glyphs_count(layout.get()) > 0)
        return {};
    PangoRectangle ink;
    pango_layout_get_pixel_extents(layout.get(), &ink, nullptr);
    // The ink need not begin at the layout's origin, so its offset is taken off: ink 128 wide
    // starting at 4 is drawn from (136 - 128) / 2 - 4 = 0.
    cairo_move_to(canvas.get(), (kSide - ink.width) / 2 - ink.x, (kSide - ink.height) / 2 - ink.y);
    pango_cairo_show_layout(canvas.get(), layout.get());
    canvas.finish();
    return encodePng(picture);
}
