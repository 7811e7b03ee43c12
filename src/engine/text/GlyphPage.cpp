#include "engine/text/GlyphPage.h"

#include <algorithm>

bool GlyphPage::add(const Image& image, Vec2& corner)
{
    const int side = texture.width();
    auto fits = [&](const Shelf& shelf) {
        return image.height <= shelf.height && image.height * 4 >= shelf.height * 3 &&
               shelf.filled + image.width <= side;
    };
    auto shelf = std::find_if(shelves_.begin(), shelves_.end(), fits);
    if (shelf == shelves_.end()) {
        int y = shelves_.empty() ? 0 : shelves_.back().y + shelves_.back().height;
        if (y + image.height > side || image.width > side)
            return false;
        shelf = shelves_.insert(shelves_.end(), {y, image.height, 0});
    }
    texture.update(shelf->filled, shelf->y, image);
    corner = {float(shelf->filled), float(shelf->y)};
    shelf->filled += image.width;
    return true;
}
