#pragma once

#include "engine/layout/NodeKind.h"

#include <memory>
#include <vector>

/// A node of a layout file with all that lies below it: read once, built as often as needed.
struct Blueprint {
    const NodeKind* kind = nullptr;
    std::vector<NodeKind::Setter> setters;
    std::vector<Blueprint> children;

    std::unique_ptr<Node> build() const;
    /// Gives an existing node what the file says about this one, children included.
    void furnish(Node& node) const;
};
