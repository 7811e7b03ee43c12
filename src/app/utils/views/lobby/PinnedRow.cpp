#include "app/utils/views/lobby/PinnedRow.h"

#include "engine/ui/ListView.h"

#include <algorithm>

void pinRow(ListView& list, Node& row, Node& copy)
{
    const float height = list.size().height, bottom = list.position().y - list.anchor().y * height;
    const float low = copy.position().y;
    const float high = std::min(2 * bottom + height - low, bottom + height - copy.size().height / 2); // below the title
    const auto follow = [&list, &row, &copy, height, low, high] {
        const float foot = row.position().y - row.anchor().y * row.size().height + list.offset().y;
        const float top = foot + row.size().height;
        copy.setVisible(foot >= height || top <= 0);
        copy.setPosition(copy.position().x, top <= 0 ? low : high);
    };
    list.onScroll = follow;
    follow();
}
