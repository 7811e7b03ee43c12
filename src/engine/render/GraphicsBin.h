#pragma once

#include <vector>

/// What textures leave in the graphics memory when they are destroyed. The renderer frees it after drawing the
/// triangles that wait, since they may still need it.
class GraphicsBin {
public:
    /// Whether the renderer has ended, and the whole graphics memory with it.
    bool closed = false;
    std::vector<unsigned> textures;
    std::vector<unsigned> framebuffers;
    std::vector<unsigned> renderbuffers;

    void empty();
};
