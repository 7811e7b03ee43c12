#include "app/utils/views/lobby/PinnedRow.h"

#include "engine/ui/ListView.h"

#include <algorithm>

void pinRow(ListView& list, Node& row, Node& copy)
{
    constexpr float kHidden = 2; // how much of the row may be cut off before the copy shows
    const float height = list.size().height, bottom = list.position().y - list.anchor().y * height;
    const float low = copy.position().y;
    // The copy's upper place mirrors the lower one, but always lies within the list.
    const float high = std::min(2 * bottom + height - low, bottom + height - copy.size().height / 2);
    const auto follow = [&list, &row, &copy, height, low, high] {
        const float foot = row.position().y - row.anchor().y * row.size().height + list.offset().y;
        const float top = foot + row.size().height;
        const bool isBelow = foot < -kHidden;
        copy.setVisible(isBelow || top > height + kHidden);
        copy.setPosition(copy.position().x, isBelow ? low : high);
    };
    list.onScroll = follow;
    follow();
}
