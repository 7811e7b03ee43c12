#pragma once

#include <optional>
#include <vector>

struct Box {
    int width = 0, height = 0;
    int x = 0, y = 0;
};

/// Places the boxes side by side on a small page and answers with its size; nothing when they don't fit into
/// `largest` x `largest`.
std::optional<Box> pack(std::vector<Box>& boxes, int largest);
