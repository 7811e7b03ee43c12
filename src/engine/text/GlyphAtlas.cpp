#include "engine/text/GlyphAtlas.h"

#include <algorithm>

GlyphAtlas& GlyphAtlas::get()
{
    static GlyphAtlas atlas;
    return atlas;
}

size_t GlyphAtlas::Hash::operator()(const GlyphLook& look) const
{
    size_t hash = std::hash<const void*>()(look.font) ^ look.id;
    for (float value : {look.scale, look.shift, look.outline, look.blur, float(look.shadow)})
        hash = hash * 1000003 ^ std::hash<float>()(value);
    return hash;
}

const GlyphImage& GlyphAtlas::find(const GlyphLook& look)
{
    if (auto known = glyphs_.find(look); known != glyphs_.end()) {
        if (known->second.page)
            use(*known->second.page);
        return known->second;
    }
    PaintedGlyph painted = paintGlyph(look, kFirstSide / 2);
    GlyphImage glyph;
    glyph.place = painted.place;
    glyph.colored = painted.colored;
    if (painted.image)
        store(painted.image, glyph);
    return glyphs_[look] = glyph;
}

void GlyphAtlas::clear()
{
    glyphs_.clear();
    pages_.clear();
}

void GlyphAtlas::store(const Image& image, GlyphImage& glyph)
{
    Vec2 corner;
    if (pages_.empty() || !pages_.back()->add(image, corner)) {
        addPage();
        pages_.back()->add(image, corner);
    }
    glyph.page = pages_.back();
    glyph.texels = {corner.x, corner.y, float(image.width), float(image.height)};
    use(*glyph.page);
}

/// Adds a page. The first page is small. When it is full, a larger one replaces it instead of joining it, since letters
/// on one page can be drawn in one call.
void GlyphAtlas::addPage()
{
    const bool first = pages_.empty();
    if (pages_.size() == kMostPages || (!first && pages_.back()->texture.width() == kFirstSide))
        dropOldestPage();
    pages_.push_back(std::make_shared<GlyphPage>(first ? kFirstSide : kSide));
}

void GlyphAtlas::dropOldestPage()
{
    auto oldest = std::min_element(pages_.begin(), pages_.end(),
                                   [](const auto& a, const auto& b) { return a->lastUse < b->lastUse; });
    for (auto glyph = glyphs_.begin(); glyph != glyphs_.end();) {
        const auto& page = glyph->second.page;
        glyph = !page || page == *oldest ? glyphs_.erase(glyph) : std::next(glyph);
    }
    pages_.erase(oldest);
}
