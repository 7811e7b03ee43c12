#include "engine/text/ShapedText.h"

#include "engine/text/Fonts.h"

#include <pango/pangocairo.h>

#include <algorithm>
#include <map>
#include <string>
#include <unordered_set>

namespace {

// Everything is shaped at one size and then scaled, which is exact without hinting. A size of its own would cost each
// text size the search for its fonts, several milliseconds for every script.
constexpr float kFontSize = 32;

// Room above and below the base line, in text sizes.
constexpr float kAbove = 1.0f;
constexpr float kBelow = 0.27f;
constexpr float kCapitals = kAbove - kBelow;

// ---- Bytes and characters

/// The length of the character that begins at `text`, or 0 when nothing begins there that can be shown.
size_t characterLength(std::string_view text)
{
    gunichar character = g_utf8_get_char_validated(text.data(), gssize(text.size()));
    bool control = character < ' ' && character != '\n' && character != '\r' && character != '\t';
    if (control || character == 0x7F || character > 0x10FFFF) // errors are reported as numbers beyond the last one
        return 0;
    return size_t(g_unichar_to_utf8(character, nullptr));
}

/// Adds what can be shown of any bytes to `shown`.
void appendShown(std::string& shown, std::string_view text)
{
    while (!text.empty()) {
        size_t length = characterLength(text);
        shown.append(text.substr(0, length));
        text.remove_prefix(std::max<size_t>(length, 1));
    }
}

/// Where the byte `offset` of what is shown lies in the text.
size_t originalOffset(std::string_view text, size_t offset)
{
    size_t at = 0;
    while (offset > 0 && at < text.size()) {
        size_t length = characterLength(text.substr(at));
        offset -= std::min(length, offset);
        at += std::max<size_t>(length, 1);
    }
    return at;
}

// ---- Fonts

PangoLayout* makeLayout()
{
    PangoFontMap* fonts = pango_cairo_font_map_new();
    pango_cairo_font_map_set_resolution(PANGO_CAIRO_FONT_MAP(fonts), 72);
    PangoContext* context = pango_font_map_create_context(fonts);
    cairo_font_options_t* options = cairo_font_options_create();
    cairo_font_options_set_hint_style(options, CAIRO_HINT_STYLE_NONE);
    cairo_font_options_set_hint_metrics(options, CAIRO_HINT_METRICS_OFF);
    cairo_font_options_set_antialias(options, CAIRO_ANTIALIAS_GRAY);
    pango_cairo_context_set_font_options(context, options);
    cairo_font_options_destroy(options);
    pango_context_set_round_glyph_positions(context, FALSE);
    return pango_layout_new(context);
}

const PangoFontDescription* description(const Font* font, bool bold)
{
    static std::map<std::pair<const Font*, bool>, PangoFontDescription*> known;
    PangoFontDescription*& found = known[{font, bold}];
    if (!found) {
        found = pango_font_description_new();
        pango_font_description_set_family(found, font->families.c_str());
        pango_font_description_set_weight(found, PangoWeight(bold ? font->boldWeight : font->weight));
        pango_font_description_set_absolute_size(found, kFontSize * PANGO_SCALE);
    }
    return found;
}

PangoFont* kept(PangoFont* font)
{
    static std::unordered_set<PangoFont*> fonts;
    if (fonts.insert(font).second)
        g_object_ref(font);
    return font;
}

float sizeOf(const TextRun& run)
{
    return run.font->size > 0 ? run.font->size : run.size;
}

// ---- Lines

struct Line {
    PangoLayoutLine* pango;
    float above = 0; // the base line
    float below = 0;
    float width = 0;
    Vec2 start{}; // the left end of the base line

    float height() const { return above + below; }
};

/// A text in the hands of Pango, which does the shaping and the wrapping. All share one layout object, since making one
/// costs more than using it: a paragraph is good until the next one is made.
class Paragraph {
public:
    Paragraph(const std::vector<TextRun>& runs, const TextBox& box);

    size_t runAt(int byte) const;

    PangoLayout* layout;
    float scale; // points to a unit of the fonts
    float unit;  // points to a unit of Pango
    Size size;
    std::vector<Line> lines;

private:
    void setText();
    void setLooks();
    void addLine(PangoLayoutLine* pango);
    float cutAndSumUp(const TextBox& box);
    void place(const TextBox& box, float height);

    const std::vector<TextRun>& runs_;
    std::vector<int> ends_; // of the runs, in bytes of the text that is shown
};

Paragraph::Paragraph(const std::vector<TextRun>& runs, const TextBox& box) : runs_(runs)
{
    static PangoLayout* const shared = makeLayout();
    layout = shared;
    scale = std::max(sizeOf(runs[0]), 0.01f) / kFontSize;
    unit = scale / PANGO_SCALE;
    setText();
    setLooks();
    // One unit more than the width, so that a text fits into the width that it was measured to have.
    float width = std::min(std::ceil(box.size.width / unit) + 1, 1e9f);
    pango_layout_set_width(layout, box.size.width > 0 ? int(width) : -1);

    for (GSList* line = pango_layout_get_lines_readonly(layout); line; line = line->next)
        addLine(static_cast<PangoLayoutLine*>(line->data));
    place(box, cutAndSumUp(box));
}

void Paragraph::setText()
{
    static std::string shown;
    shown.clear();
    for (const TextRun& run : runs_) {
        if (run.picture.width > 0)
            shown += "\uFFFC"; // stands for an object in the text
        else
            appendShown(shown, run.text);
        ends_.push_back(int(shown.size()));
    }
    pango_layout_set_text(layout, shown.data(), int(shown.size()));
}

void Paragraph::setLooks()
{
    pango_layout_set_font_description(layout, description(runs_[0].font, runs_[0].bold));
    if (runs_.size() == 1 && runs_[0].picture.width <= 0) {
        pango_layout_set_attributes(layout, nullptr);
        return;
    }
    PangoAttrList* looks = pango_attr_list_new();
    for (size_t i = 0; i < runs_.size(); ++i) {
        const TextRun& run = runs_[i];
        PangoAttribute* look = nullptr;
        if (run.picture.width > 0) {
            PangoRectangle area{0, 0, int(run.picture.width / unit), 0};
            look = pango_attr_shape_new(&area, &area);
        } else {
            PangoFontDescription* font = pango_font_description_copy_static(description(run.font, run.bold));
            pango_font_description_set_absolute_size(font, std::round(sizeOf(run) / unit));
            look = pango_attr_font_desc_new(font);
            pango_font_description_free(font);
        }
        look->start_index = i == 0 ? 0 : guint(ends_[i - 1]);
        look->end_index = guint(ends_[i]);
        pango_attr_list_insert(looks, look);
    }
    pango_layout_set_attributes(layout, looks);
    pango_attr_list_unref(looks);
}

size_t Paragraph::runAt(int byte) const
{
    size_t run = size_t(std::upper_bound(ends_.begin(), ends_.end(), byte) - ends_.begin());
    return std::min(run, ends_.size() - 1);
}

void Paragraph::addLine(PangoLayoutLine* pango)
{
    Line line{pango};
    size_t last = runAt(pango->start_index + std::max(pango->length, 1) - 1);
    for (size_t i = runAt(pango->start_index); i <= last; ++i) {
        float size = sizeOf(runs_[i]), half = runs_[i].picture.height / 2;
        bool picture = runs_[i].picture.width > 0;
        line.above = std::max(line.above, picture ? half + kCapitals / 2 * size : kAbove * size);
        line.below = std::max(line.below, picture ? half - kCapitals / 2 * size : kBelow * size);
    }
    for (GSList* item = pango->runs; item; item = item->next)
        line.width += unit * float(pango_glyph_string_get_width(static_cast<PangoGlyphItem*>(item->data)->glyphs));
    lines.push_back(line);
}

/// Leaves the lines that fit, at least one, and returns their height.
float Paragraph::cutAndSumUp(const TextBox& box)
{
    float height = lines[0].height();
    size_t fitting = 1;
    for (; fitting < lines.size(); ++fitting) {
        float more = height + box.lineSpacing + lines[fitting].height();
        if (box.size.height > 0 && more > box.size.height + 0.01f)
            break;
        height = more;
    }
    lines.resize(fitting);
    return height;
}

void Paragraph::place(const TextBox& box, float height)
{
    size = box.size;
    if (size.height <= 0)
        size.height = height;
    if (size.width <= 0)
        for (const Line& line : lines)
            size.width = std::max(size.width, line.width);

    float free = size.height - height;
    float top = size.height - (box.vertical == VAlign::Top ? 0 : box.vertical == VAlign::Centre ? free / 2 : free);
    for (Line& line : lines) {
        bool fromRight = box.horizontal == HAlign::Right ||
                         (box.horizontal == HAlign::Start && line.pango->resolved_dir == PANGO_DIRECTION_RTL);
        float rest = size.width - line.width;
        line.start = {box.horizontal == HAlign::Centre ? rest / 2 : fromRight ? rest : 0, top - line.above};
        top -= line.height() + box.lineSpacing;
    }
}

} // namespace

ShapedText::ShapedText(const std::vector<TextRun>& runs, const TextBox& box)
{
    if (runs.empty()) {
        size = box.size;
        return;
    }
    Paragraph paragraph(runs, box);
    size = paragraph.size;
    scale = paragraph.scale;
    capitals = kCapitals * sizeOf(runs[0]);
    for (const Line& line : paragraph.lines) {
        Vec2 pen = line.start;
        for (GSList* next = line.pango->runs; next; next = next->next) {
            const auto* piece = static_cast<PangoGlyphItem*>(next->data);
            PangoFont* font = kept(piece->item->analysis.font);
            for (int i = 0; i < piece->glyphs->num_glyphs; ++i) {
                const PangoGlyphInfo& glyph = piece->glyphs->glyphs[i];
                float width = float(glyph.geometry.width) * paragraph.unit;
                auto run = uint32_t(paragraph.runAt(piece->item->offset + piece->glyphs->log_clusters[i]));
                if (runs[run].picture.width > 0) {
                    pictures.push_back({run, pen + Vec2{width / 2, kCapitals / 2 * sizeOf(runs[run])}});
                } else if (glyph.glyph != PANGO_GLYPH_EMPTY) {
                    Vec2 shift{float(glyph.geometry.x_offset), -float(glyph.geometry.y_offset)};
                    // A letter that no font has gets the box that its font keeps for that.
                    uint32_t id = glyph.glyph & PANGO_GLYPH_UNKNOWN_FLAG ? 0 : glyph.glyph;
                    glyphs.push_back({font, id, run, pen + shift * paragraph.unit});
                }
                pen.x += width;
            }
        }
    }
}

Rect ShapedText::caret(const TextRun& run, const TextBox& box, size_t offset)
{
    const std::vector<TextRun> runs{run};
    Paragraph paragraph(runs, box);
    std::string before;
    appendShown(before, run.text.substr(0, offset));
    const int end = int(before.size());
    int index = 0, x = 0;
    pango_layout_index_to_line_x(paragraph.layout, end, FALSE, &index, &x);
    const Line& line = paragraph.lines[std::min(size_t(index), paragraph.lines.size() - 1)];
    if (end > line.pango->start_index) { // behind the last letter, wherever that is when directions change
        const char* text = pango_layout_get_text(paragraph.layout);
        pango_layout_line_index_to_x(line.pango, int(g_utf8_prev_char(text + end) - text), TRUE, &x);
    }
    return {line.start.x + float(x) * paragraph.unit, line.start.y - line.below, 0, line.height()};
}

size_t ShapedText::offsetAt(const TextRun& run, const TextBox& box, Vec2 point)
{
    const std::vector<TextRun> runs{run};
    Paragraph paragraph(runs, box);
    size_t nearest = 0;
    while (nearest + 1 < paragraph.lines.size() &&
           point.y < paragraph.lines[nearest].start.y - paragraph.lines[nearest].below)
        ++nearest;
    const Line& line = paragraph.lines[nearest];
    int index = 0, trailing = 0;
    pango_layout_line_x_to_index(line.pango, int((point.x - line.start.x) / paragraph.unit), &index, &trailing);
    const char* text = pango_layout_get_text(paragraph.layout);
    return originalOffset(run.text, size_t(g_utf8_offset_to_pointer(text + index, trailing) - text));
}
