#pragma once

#include "engine/base/Geometry.h"
#include "engine/text/Align.h"

#include <cstdint>
#include <string_view>
#include <vector>

struct Font;
typedef struct _PangoFont PangoFont;

/// A piece of a text that has one font and size, or a picture in the place of text.
struct TextRun {
    std::string_view text;
    const Font* font;
    float size;
    bool bold = false;
    Size picture{};
};

/// The room for a text. It wraps at the width, and only whole lines that fit into the height remain; 0 is "as much as
/// it takes".
struct TextBox {
    Size size{};
    HAlign horizontal = HAlign::Start;
    VAlign vertical = VAlign::Top;
    /// Space between lines on top of the font's own.
    float lineSpacing = 0;
};

/// A text in which every letter has found its place, in points from the lower left corner. Any bytes will do: those
/// that make no character are left out.
///
/// A line is as high as its text size says, whatever its letters are, so that an emoji or a name in another script
/// moves nothing around it. Capitals stand in the middle of the line's height.
class ShapedText {
public:
    struct Glyph {
        PangoFont* font; // stays for good: all text sizes share a few fonts
        uint32_t id;
        uint32_t run;
        Vec2 position; // of its origin, on the base line
    };
    struct Picture {
        uint32_t run;
        Vec2 middle;
    };

    ShapedText() = default;
    ShapedText(const std::vector<TextRun>& runs, const TextBox& box);

    Size size;
    /// Points to a unit of the glyphs' fonts.
    float scale = 1;
    /// How high capitals of the first run are.
    float capitals = 0;
    std::vector<Glyph> glyphs;
    std::vector<Picture> pictures;

    /// The upright line before the byte `offset`, as a rectangle without width.
    static Rect caret(const TextRun& run, const TextBox& box, size_t offset);
    /// The byte before which a caret stands nearest to the point.
    static size_t offsetAt(const TextRun& run, const TextBox& box, Vec2 point);
};
