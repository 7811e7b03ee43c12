#pragma once

#include "engine/text/GlyphPage.h"
#include "engine/text/GlyphPainter.h"

#include <cstdint>
#include <memory>
#include <unordered_map>
#include <vector>

struct GlyphImage {
    std::shared_ptr<GlyphPage> page; // null for a blank
    Rect texels;                     // the letter's picture, from the upper left corner of the page
    Rect place;                      // where the picture belongs, in pixels from the letter's origin, y up
    bool colored = false;
};

/// Every letter that shows, drawn once in each look and kept for all texts. When there is no more room, the page that
/// has not been used for the longest time goes.
class GlyphAtlas {
public:
    static GlyphAtlas& get();

    const GlyphImage& find(const GlyphLook& look);
    void use(GlyphPage& page) { page.lastUse = ++clock_; }
    size_t pageCount() const { return pages_.size(); }
    /// Forgets all letters. Texts draw theirs again.
    void clear();

private:
    static constexpr int kFirstSide = 1024;
    static constexpr int kSide = 2048;
    static constexpr size_t kMostPages = 3;

    struct Hash {
        size_t operator()(const GlyphLook& look) const;
    };

    void store(const Image& image, GlyphImage& glyph);
    void addPage();
    void dropOldestPage();

    std::unordered_map<GlyphLook, GlyphImage, Hash> glyphs_;
    std::vector<std::shared_ptr<GlyphPage>> pages_;
    uint64_t clock_ = 0;
};
