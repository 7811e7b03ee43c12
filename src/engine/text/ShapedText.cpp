#include "engine/text/ShapedText.h"

#include <pango/pango.h>

#include <unordered_set>

namespace {

PangoFont* kept(PangoFont* font)
{
    static std::unordered_set<PangoFont*> fonts;
    if (fonts.insert(font).second)
        g_object_ref(font);
    return font;
}

} // namespace

ShapedText::ShapedText(std::vector<TextRun> runs, const TextBox& box) : size(box.size)
{
    if (runs.empty())
        return;
    Paragraph paragraph(std::move(runs), box);
    size = paragraph.size();
    scale = paragraph.scale();
    capitals = paragraph.capitals(0);
    for (const Paragraph::Line& line : paragraph.lines())
        addLine(paragraph, line);
}

void ShapedText::addLine(const Paragraph& paragraph, const Paragraph::Line& line)
{
    const float unit = paragraph.unit();
    Vec2 pen = line.start;
    for (GSList* next = line.pango->runs; next; next = next->next) {
        const auto& piece = *static_cast<PangoGlyphItem*>(next->data);
        PangoFont* font = kept(piece.item->analysis.font);
        for (int i = 0; i < piece.glyphs->num_glyphs; ++i) {
            const auto& [id, geometry, attributes] = piece.glyphs->glyphs[i];
            const auto run = uint32_t(paragraph.runAt(piece.item->offset + piece.glyphs->log_clusters[i]));
            const Vec2 step{float(geometry.width) * unit, 0};
            if (paragraph.runs()[run].picture.width > 0)
                pictures.push_back({run, pen + Vec2{step.x, paragraph.capitals(run)} * 0.5f});
            else if (id < PANGO_GLYPH_EMPTY) // other ids mean blanks, and letters that no font has
                glyphs.push_back(
                    {font, id, run, pen + Vec2{float(geometry.x_offset), -float(geometry.y_offset)} * unit});
            pen += step;
        }
    }
}
