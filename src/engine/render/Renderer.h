#pragma once

#include "engine/base/Color.h"
#include "engine/base/Geometry.h"
#include "engine/render/Texture.h"

#include <cstddef>
#include <cstdint>
#include <memory>

/// The corner of a triangle: its position on the screen in design points, its place in the texture (0 to 1, from the
/// upper left corner), and its colour, already multiplied by the alpha.
struct Vertex {
    float x, y;
    float u, v;
    uint8_t r, g, b, a;
};

enum class Effect : uint8_t {
    None,
    Grey,
    Disc, // a disc with a smooth edge instead of a texture, with radius 1 around texture coordinates (0, 0)
};

enum class Blend : uint8_t {
    Normal,
    Add,
    Erase,   // makes transparent what it covers
    Replace, // for what is opaque all over; drawImage() chooses it by itself
};

/// Draws triangles, as many as possible with one call to the graphics system. It needs a context that engine/platform
/// has made; all other code for the graphics system stays in this folder.
class Renderer {
public:
    Renderer();
    ~Renderer();
    /// The renderer that exists, or null in a program that draws nothing.
    static Renderer* current();

    /// Begins a frame. `visible`: the size of the screen in design points; `pixels`: the size of the window.
    void beginFrame(Size visible, Size pixels);
    void endFrame();
    /// How many calls have drawn triangles since the frame began.
    int drawCalls() const;
    /// How often since the program began a picture could not be drawn because it was still being read.
    int gaps() const;
    /// The width of a pixel in what is being drawn on, in design points.
    float pixel() const;

    static Vertex vertex(Vec2 position, Vec2 texture, Color color, float alpha);

    /// Puts a picture into the graphics memory. Otherwise this happens when the picture is first drawn, and a large one
    /// can take longer than the rest of that frame.
    void prepare(const Texture& texture);
    /// Draws a part of a texture, `texels`, on a rectangle in the node's own coordinates.
    void drawImage(const Texture& texture, const Rect& texels, const Affine& toScreen, const Rect& place, Color color,
                   float alpha, Effect effect = Effect::None, Blend blend = Blend::Normal);
    void drawColor(const Affine& toScreen, const Rect& place, Color color, float alpha);
    /// Draws triangles. Without a texture, they show the colours of their vertices.
    void drawTriangles(const Texture* texture, const Vertex* vertices, size_t vertexCount, const uint16_t* indices,
                       size_t indexCount, Effect effect = Effect::None, Blend blend = Blend::Normal);

    void clipTo(const Affine& toScreen, const Rect& area);
    void unclip();
    /// Begins a stencil. What is drawn until useStencil does not show, but shapes the stencil: the pixels whose alpha
    /// is above the threshold. What is then drawn until endStencil shows only on the stencil or, when `inverted`, only
    /// beside it. Stencils nest between useStencil and endStencil.
    void beginStencil(float alphaThreshold, bool inverted);
    void useStencil();
    void endStencil();
    Rect visibleArea() const;

    /// Draws into a picture, not into the window, until endTarget returns the picture. It is `keep`, if given, or else
    /// a new, transparent one: `points` large, with `density` pixels to a point. Also works between frames.
    void beginTarget(Size points, float density, const TexturePtr& keep = nullptr);
    TexturePtr endTarget();
    Image read(const Texture& target);
    Image readScreen();

private:
    struct Impl;
    std::unique_ptr<Impl> impl_;
};
