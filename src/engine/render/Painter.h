#pragma once

#include "engine/render/Clips.h"
#include "engine/render/Shaders.h"

/// What is drawn on: the window, or a picture.
struct Surface {
    TexturePtr picture;
    unsigned framebuffer = 0;
    int width = 0;
    int height = 0;
    Size points;
    Clips clips;

    /// Fills in the numbers by which Shaders::use() maps design points. A picture is drawn upside down, because its
    /// rows begin at the top.
    void project(float (&projection)[4]) const;
    void setScissor(const Rect& area) const;
};

/// Hands the triangles of batches to the graphics system.
class Painter {
public:
    Painter();
    ~Painter();

    int drawCalls = 0;

    void bind(const Surface& surface) const;
    /// Puts the triangles of the batches into the graphics memory, for the next calls of draw().
    void load(const Batches& batches);
    void draw(const Batches& batches, const Surface& surface, const Rect& area);
    void clear(const Surface& surface, const Rect& area) const;

private:
    void draw(const Batches::Batch& batch, size_t firstIndex, const Surface& surface, const Rect& area);

    Shaders shaders_;
    std::vector<uint16_t> indices_;
    unsigned buffers_[2]{};
};
