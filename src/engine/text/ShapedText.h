#pragma once

#include "engine/text/Paragraph.h"

#include <cstdint>

typedef struct _PangoFont PangoFont;

/// A text in which every letter has found its place, in points from the lower left corner. Unlike a Paragraph, it stays
/// valid when other texts are shaped.
struct ShapedText {
    struct Glyph {
        PangoFont* font; // is never freed
        uint32_t id;
        uint32_t run;
        Vec2 position; // where the letter's origin lies, on the base line
    };
    struct Picture {
        uint32_t run;
        Vec2 middle;
    };

    ShapedText() = default;
    ShapedText(std::vector<TextRun> runs, const TextBox& box);

    Size size;
    /// The factor from a glyph's size in its font to its size in this text.
    float scale = 1;
    /// How high capitals of the first run are.
    float capitals = 0;
    std::vector<Glyph> glyphs;
    std::vector<Picture> pictures;

private:
    void addLine(const Paragraph& paragraph, const Paragraph::Line& line);
};
