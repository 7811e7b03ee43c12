#include "engine/text/Paragraph.h"

#include "engine/text/Fonts.h"

#include <pango/pangocairo.h>

#include <algorithm>
#include <map>
#include <string>

namespace {

// Each text is shaped as if its first run had this size, and then scaled, which is exact without hinting. Otherwise
// each text size would have to search for its fonts, which takes several milliseconds for every script.
constexpr float kFontSize = 32;

// Room above and below the base line, as multiples of the text size.
constexpr float kAbove = 1.0f;
constexpr float kBelow = 0.27f;
constexpr float kCapitals = kAbove - kBelow;

// ---- Bytes and characters

/// The length of the character that begins at `text`, or 0 when nothing begins there that can be shown.
size_t characterLength(std::string_view text)
{
    gunichar character = g_utf8_get_char_validated(text.data(), gssize(text.size()));
    bool control = character < ' ' && character != '\n' && character != '\r' && character != '\t';
    if (control || character == 0x7F || character > 0x10FFFF) // GLib returns a higher number for broken bytes
        return 0;
    return size_t(g_unichar_to_utf8(character, nullptr));
}

void appendShown(std::string& shown, std::string_view text)
{
    while (!text.empty()) {
        size_t length = characterLength(text);
        shown.append(text.substr(0, length));
        text.remove_prefix(std::max<size_t>(length, 1));
    }
}

/// Converts an offset among the bytes that are shown to the offset in `text`.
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

// ---- Fonts and looks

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
    PangoLayout* layout = pango_layout_new(context);
    pango_layout_set_wrap(layout, PANGO_WRAP_WORD_CHAR);
    return layout;
}

/// Keeps Pango from adding hyphens: nobody would know whether they belong to the text.
PangoAttrList* looksWithoutHyphens()
{
    PangoAttrList* looks = pango_attr_list_new();
    pango_attr_list_insert(looks, pango_attr_insert_hyphens_new(FALSE));
    return looks;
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

float sizeOf(const TextRun& run)
{
    return run.font->size > 0 ? run.font->size : run.size;
}

bool isPicture(const TextRun& run)
{
    return run.picture.width > 0;
}

PangoAttribute* pictureLook(const TextRun& run, float unit)
{
    PangoRectangle area{0, 0, int(run.picture.width / unit), 0};
    return pango_attr_shape_new(&area, &area);
}

PangoAttribute* textLook(const TextRun& run, float unit)
{
    PangoFontDescription* font = pango_font_description_copy_static(description(run.font, run.bold));
    pango_font_description_set_absolute_size(font, std::round(sizeOf(run) / unit));
    PangoAttribute* look = pango_attr_font_desc_new(font);
    pango_font_description_free(font);
    return look;
}

} // namespace

Paragraph::Paragraph(std::vector<TextRun> runs, const TextBox& box) : runs_(std::move(runs))
{
    static PangoLayout* const shared = makeLayout();
    layout_ = shared;
    pango_context_set_language(pango_layout_get_context(layout_), pango_language_from_string(Fonts::language()));
    scale_ = std::max(sizeOf(runs_[0]), 0.01f) / kFontSize;
    setText();
    setLooks();
    setWidth(box.size.width);
    for (GSList* line = pango_layout_get_lines_readonly(layout_); line; line = line->next)
        addLine(static_cast<PangoLayoutLine*>(line->data));
    place(box, cutAndSumUp(box));
}

float Paragraph::unit() const
{
    return scale_ / PANGO_SCALE;
}

size_t Paragraph::runAt(int byte) const
{
    size_t run = size_t(std::upper_bound(ends_.begin(), ends_.end(), byte) - ends_.begin());
    return std::min(run, ends_.size() - 1);
}

bool Paragraph::breaksWord() const
{
    const char* text = pango_layout_get_text(layout_);
    int count = 0;
    const PangoLogAttr* places = pango_layout_get_log_attrs_readonly(layout_, &count);
    return std::any_of(lines_.begin() + 1, lines_.end(), [&](const Line& line) {
        return !places[g_utf8_pointer_to_offset(text, text + line.pango->start_index)].is_line_break;
    });
}

float Paragraph::capitals(size_t run) const
{
    return kCapitals * sizeOf(runs_[run]);
}

// ---- Shaping

void Paragraph::setText()
{
    static std::string shown;
    shown.clear();
    for (const TextRun& run : runs_) {
        if (isPicture(run))
            shown += "\uFFFC"; // Unicode's placeholder for an object in a text
        else
            appendShown(shown, run.text);
        ends_.push_back(int(shown.size()));
    }
    pango_layout_set_text(layout_, shown.data(), int(shown.size()));
}

void Paragraph::setLooks()
{
    pango_layout_set_font_description(layout_, description(runs_[0].font, runs_[0].bold));
    if (runs_.size() == 1 && !isPicture(runs_[0])) {
        static PangoAttrList* const usual = looksWithoutHyphens();
        pango_layout_set_attributes(layout_, usual);
        return;
    }
    PangoAttrList* looks = looksWithoutHyphens();
    for (size_t i = 0; i < runs_.size(); ++i) {
        PangoAttribute* look = isPicture(runs_[i]) ? pictureLook(runs_[i], unit()) : textLook(runs_[i], unit());
        look->start_index = i == 0 ? 0 : guint(ends_[i - 1]);
        look->end_index = guint(ends_[i]);
        pango_attr_list_insert(looks, look);
    }
    pango_layout_set_attributes(layout_, looks);
    pango_attr_list_unref(looks);
}

void Paragraph::setWidth(float width)
{
    // One unit more, so that a text fits into the width that it was measured to have.
    float units = std::min(std::ceil(width / unit()) + 1, 1e9f);
    pango_layout_set_width(layout_, width > 0 ? int(units) : -1);
}

// ---- Lines

void Paragraph::addLine(PangoLayoutLine* pango)
{
    Line line{pango};
    size_t last = runAt(pango->start_index + std::max(pango->length, 1) - 1);
    for (size_t i = runAt(pango->start_index); i <= last; ++i) {
        const float size = sizeOf(runs_[i]), half = runs_[i].picture.height / 2;
        const bool picture = isPicture(runs_[i]);
        line.above = std::max(line.above, picture ? half + capitals(i) / 2 : kAbove * size);
        line.below = std::max(line.below, picture ? half - capitals(i) / 2 : kBelow * size);
    }
    for (GSList* item = pango->runs; item; item = item->next)
        line.width += unit() * float(pango_glyph_string_get_width(static_cast<PangoGlyphItem*>(item->data)->glyphs));
    lines_.push_back(line);
}

float Paragraph::cutAndSumUp(const TextBox& box)
{
    float height = lines_[0].height();
    size_t fitting = 1;
    for (; fitting < lines_.size(); ++fitting) {
        float more = height + box.lineSpacing + lines_[fitting].height();
        if (box.size.height > 0 && more > box.size.height + 0.01f)
            break;
        height = more;
    }
    lines_.resize(fitting);
    return height;
}

void Paragraph::place(const TextBox& box, float height)
{
    size_ = box.size;
    if (size_.height <= 0)
        size_.height = height;
    if (size_.width <= 0)
        for (const Line& line : lines_)
            size_.width = std::max(size_.width, line.width);

    const float free = size_.height - height;
    float top = size_.height - (box.vertical == VAlign::Top ? 0 : box.vertical == VAlign::Centre ? free / 2 : free);
    for (Line& line : lines_) {
        const bool fromRight = box.horizontal == HAlign::Right ||
                               (box.horizontal == HAlign::Start && line.pango->resolved_dir == PANGO_DIRECTION_RTL);
        const float rest = size_.width - line.width;
        line.start = {box.horizontal == HAlign::Centre ? rest / 2 : fromRight ? rest : 0, top - line.above};
        top -= line.height() + box.lineSpacing;
    }
}

// ---- Editing

Rect Paragraph::caret(size_t offset) const
{
    std::string before;
    appendShown(before, runs_[0].text.substr(0, offset));
    const int end = int(before.size());
    int index = 0, x = 0;
    pango_layout_index_to_line_x(layout_, end, FALSE, &index, &x);
    const Line& line = lines_[std::min(size_t(index), lines_.size() - 1)];
    // The caret stays beside the letter before it, even between scripts that are read in opposite directions.
    if (end > line.pango->start_index) {
        const char* text = pango_layout_get_text(layout_);
        pango_layout_line_index_to_x(line.pango, int(g_utf8_prev_char(text + end) - text), TRUE, &x);
    }
    return {line.start.x + float(x) * unit(), line.start.y - line.below, 0, line.height()};
}

size_t Paragraph::offsetAt(Vec2 point) const
{
    auto reaches = [&](const Line& line) { return point.y >= line.start.y - line.below; };
    auto found = std::find_if(lines_.begin(), lines_.end(), reaches);
    const Line& line = found != lines_.end() ? *found : lines_.back();
    int index = 0, trailing = 0;
    const float x = std::clamp((point.x - line.start.x) / unit(), -1.0f, 1e9f);
    pango_layout_line_x_to_index(line.pango, int(x), &index, &trailing);
    const char* text = pango_layout_get_text(layout_);
    return originalOffset(runs_[0].text, size_t(g_utf8_offset_to_pointer(text + index, trailing) - text));
}
