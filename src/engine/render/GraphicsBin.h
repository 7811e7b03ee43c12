#pragma once

#include <vector>

/// What textures leave behind in the graphics memory. The renderer empties it between its draw calls, since triangles
/// that wait to be drawn may still need what has been thrown away.
class GraphicsBin {
public:
    /// Whether the renderer has ended, and the whole graphics memory with it.
    bool closed = false;
    std::vector<unsigned> textures;
    std::vector<unsigned> framebuffers;
    std::vector<unsigned> renderbuffers;

    void empty();
};
