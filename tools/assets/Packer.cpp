#include "Packer.h"

#include <algorithm>
#include <climits>
#include <cmath>
#include <numeric>

namespace {

/// The upper edge of what has been placed, as steps from left to right.
class Skyline {
public:
    explicit Skyline(int width) : width_(width), steps_{{0, 0}} {}

    /// Puts the box where its lower edge ends up highest on the page.
    bool place(Box& box)
    {
        int bestY = INT_MAX;
        for (size_t i = 0; i < steps_.size() && steps_[i].x + box.width <= width_; ++i)
            if (const int y = bottomOver(i, box.width); y < bestY) {
                bestY = y;
                box.x = steps_[i].x;
            }
        if (bestY == INT_MAX)
            return false;
        box.y = bestY;
        cover(box);
        return true;
    }

private:
    struct Step {
        int x, y;
    };

    int endOf(size_t step) const { return step + 1 < steps_.size() ? steps_[step + 1].x : width_; }

    int bottomOver(size_t step, int width) const
    {
        const int end = steps_[step].x + width;
        int y = 0;
        for (; step < steps_.size() && steps_[step].x < end; ++step)
            y = std::max(y, steps_[step].y);
        return y;
    }

    void cover(const Box& box)
    {
        const int end = box.x + box.width;
        std::vector<Step> steps;
        for (size_t i = 0; i < steps_.size(); ++i) {
            if (steps_[i].x == box.x)
                steps.push_back({box.x, box.y + box.height});
            if (steps_[i].x < box.x || steps_[i].x >= end)
                steps.push_back(steps_[i]);
            else if (endOf(i) > end)
                steps.push_back({end, steps_[i].y});
        }
        steps_ = std::move(steps);
    }

    const int width_;
    std::vector<Step> steps_;
};

/// Packs into a page of this width and answers with the size that is used; nothing when a box is too wide.
std::optional<Box> packInto(std::vector<Box>& boxes, const std::vector<size_t>& order, int width)
{
    Skyline skyline(width);
    Box page;
    for (size_t index : order) {
        Box& box = boxes[index];
        if (!skyline.place(box))
            return std::nullopt;
        page.width = std::max(page.width, box.x + box.width);
        page.height = std::max(page.height, box.y + box.height);
    }
    return page;
}

double areaOf(const Box& box)
{
    return double(box.width) * box.height;
}

} // namespace

std::optional<Box> pack(std::vector<Box>& boxes, int largest)
{
    std::vector<size_t> order(boxes.size());
    std::iota(order.begin(), order.end(), 0);
    std::stable_sort(order.begin(), order.end(), [&](size_t a, size_t b) { return boxes[a].height > boxes[b].height; });
    double area = 0;
    for (const Box& box : boxes)
        area += areaOf(box);

    std::vector<Box> trial = boxes;
    std::optional<Box> best;
    const int side = std::max(20, int(std::sqrt(area)));
    // Roughly square pages; wider ones only for boxes that need it.
    for (int width = side * 3 / 4; width <= largest && !(best && width > side * 3 / 2); width += width / 15) {
        const std::optional<Box> page = packInto(trial, order, width);
        if (page && page->height <= largest && (!best || areaOf(*page) < areaOf(*best))) {
            best = page;
            boxes = trial;
        }
    }
    return best;
}
