#pragma once

#include "engine/base/Geometry.h"
#include "engine/render/Texture.h"

#include <cstdint>
#include <vector>

/// A texture full of letters.
class GlyphPage {
public:
    explicit GlyphPage(int side) : texture(side, side) {}
    /// Puts a picture where there is room, and sets `corner` to its upper left corner.
    bool add(const Image& image, Vec2& corner);

    Texture texture;
    uint64_t lastUse = 0;

private:
    struct Shelf {
        int y, height, filled;
    };
    std::vector<Shelf> shelves_;
};
