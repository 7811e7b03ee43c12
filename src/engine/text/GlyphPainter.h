#pragma once

#include "engine/base/Geometry.h"
#include "engine/render/Texture.h"

#include <cstdint>

typedef struct _PangoFont PangoFont;

/// One way to draw a letter. All lengths are pixels.
struct GlyphLook {
    PangoFont* font;
    uint32_t id;
    float scale;     // how many times larger than in `font` the letter is drawn
    float shift = 0; // how far the letter is moved to the right; less than 1
    float outline = 0;
    float blur = 0;
    bool shadow = false; // whether the letter is white all over, also where it has colours of its own

    bool operator==(const GlyphLook& o) const
    {
        return font == o.font && id == o.id && scale == o.scale && shift == o.shift && outline == o.outline &&
               blur == o.blur && shadow == o.shadow;
    }
};

struct PaintedGlyph {
    Image image;          // with a border of one transparent pixel; empty for a blank
    Rect place{};         // where the image belongs, in pixels from the letter's origin, y up
    bool colored = false; // whether the letter has colours of its own, as an emoji does
};

/// Draws a letter in white, or in the colours that it has of its own. One that would be longer than `longestSide` is
/// drawn smaller, to be stretched to its place.
PaintedGlyph paintGlyph(const GlyphLook& look, int longestSide);
