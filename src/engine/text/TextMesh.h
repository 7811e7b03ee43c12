#pragma once

#include "engine/base/Color.h"
#include "engine/render/Renderer.h"
#include "engine/text/Fonts.h"
#include "engine/text/ShapedText.h"

#include <memory>
#include <vector>

struct GlyphLook;
class GlyphPage;

/// How a run of a text is painted.
struct TextPaint {
    TextPaint(const Font& font, Color tint, const TextOutline& ownOutline);

    Color top;
    Color bottom;
    TextOutline outline;
};

struct TextShadow {
    Color color{0, 0, 0, 0};
    Vec2 offset{};
    float blur = 0;
};

/// Draws a shaped text out of the glyph atlas.
class TextMesh {
public:
    void setText(ShapedText text);
    const ShapedText& text() const { return text_; }
    /// Sets how the text is painted, with one paint for each run.
    void setLook(std::vector<TextPaint> paints, const TextShadow& shadow = {});

    /// Where something of the text can show: letters, outlines and shadows go beyond its size.
    Rect reach() const;
    void draw(Renderer& renderer, const Affine& toScreen, float alpha, Effect effect);

private:
    struct Quad {
        Rect place;  // where the letter lies, in points
        Rect texels; // the letter's picture, as shares of the page
        Color top, bottom;
    };
    struct Batch {
        std::weak_ptr<GlyphPage> page;
        size_t end;
    };

    float densityFor(const Affine& toScreen);
    bool ready(float density) const;
    void build(float density);
    GlyphLook lookOf(const ShapedText::Glyph& glyph, Vec2& pixel) const;
    void addShadow(const ShapedText::Glyph& glyph);
    void addOutline(const ShapedText::Glyph& glyph);
    void addFace(const ShapedText::Glyph& glyph);
    void add(const GlyphLook& look, Vec2 pixel, Color top, Color bottom);
    void drawBatch(Renderer& renderer, const Affine& toScreen, float alpha, Effect effect, const GlyphPage& page,
                   size_t begin, size_t end) const;

    ShapedText text_;
    std::vector<TextPaint> paints_;
    TextShadow shadow_;

    float density_ = 0; // pixels per point of the text; 0 when the quads are out of date
    float lastScale_ = 1;
    std::vector<Quad> quads_;
    std::vector<Batch> batches_;
};
