#pragma once

#include "engine/render/Batches.h"

#include <vector>

/// Finds out where a picture differs from the one before it: wherever something was drawn for only one of the two.
class Changes {
public:
    void begin();
    /// Notes something that is drawn. Its vertices need their values only when `find` is called.
    void add(const Look& look, uint64_t texture, const Rect& bounds, size_t firstVertex, size_t vertexCount);
    /// Returns a few rectangles that cover all changes. To be called once the picture is complete.
    std::vector<Rect> find(const Vertex* vertices);

private:
    struct Item {
        Rect bounds;
        uint64_t look; // a hash, to which `find` adds the vertices
        size_t firstVertex;
        size_t vertexCount;
    };

    std::vector<Item> now_;
    std::vector<Item> before_;
};
