#pragma once

#include "engine/base/Geometry.h"
#include "engine/text/Align.h"

#include <string_view>
#include <vector>

struct Font;
typedef struct _PangoLayout PangoLayout;
typedef struct _PangoLayoutLine PangoLayoutLine;

/// A piece of a text that has one font and size, or a picture in the place of text.
struct TextRun {
    std::string_view text;
    const Font* font;
    float size;
    bool bold = false;
    Size picture{};
};

/// The room for a text. The text wraps at the width. Lines that do not fit into the height are left out, except the
/// first. A side of 0 takes as much as the text needs.
struct TextBox {
    Size size{};
    HAlign horizontal = HAlign::Start;
    VAlign vertical = VAlign::Top;
    float lineSpacing = 0;
};

/// A text whose lines have found their places, in points from the lower left corner. Any bytes will do: those that make
/// no character are left out.
///
/// A line is as high as its text size says, whatever its letters are, so that an emoji or a name in another script
/// moves nothing around it. Capitals stand in the middle of the line's height.
///
/// Pango does the shaping and the wrapping. All texts share one of its layouts, since making one costs more than using
/// it: a paragraph is good until the next one is made.
class Paragraph {
public:
    struct Line {
        PangoLayoutLine* pango;
        float above = 0;
        float below = 0;
        float width = 0;
        Vec2 start{}; // the left end of the base line

        float height() const { return above + below; }
    };

    /// There must be at least one run.
    Paragraph(std::vector<TextRun> runs, const TextBox& box);

    Size size() const { return size_; }
    const std::vector<Line>& lines() const { return lines_; }
    const std::vector<TextRun>& runs() const { return runs_; }
    /// The run to which a byte of Pango's text belongs.
    size_t runAt(int byte) const;
    bool breaksWord() const;
    /// The height of a run's capitals.
    float capitals(size_t run) const;
    /// How many times larger the text shows than Pango has shaped it.
    float scale() const { return scale_; }
    /// The length of one of Pango's units, in points.
    float unit() const;

    /// The caret before the byte `offset`, as a rectangle without width. Only for a text of one run.
    Rect caret(size_t offset) const;
    /// The position of the caret nearest to the point, as the offset of the byte after it. Only for a text of one run.
    size_t offsetAt(Vec2 point) const;

private:
    void setText();
    void setLooks();
    void setWidth(float width);
    void addLine(PangoLayoutLine* pango);
    float cutAndSumUp(const TextBox& box);
    void place(const TextBox& box, float height);

    PangoLayout* layout_;
    std::vector<TextRun> runs_;
    std::vector<int> ends_; // where each run ends, in bytes of Pango's text
    std::vector<Line> lines_;
    Size size_;
    float scale_;
};
