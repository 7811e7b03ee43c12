#pragma once

#include "engine/scene/Node.h"

#include <stdexcept>

/// Base of views that show a layout, or fill a place in one: finds the layout's parts by name.
class LayoutParts {
public:
    /// The layout's part with this name. Throws when there is none: look for what may be missing with `layout_->find`.
    template <class T = Node> T& part(const std::string& name) const
    {
        if (T* found = layout_->find<T>(name))
            return *found;
        throw std::runtime_error("the layout has no part " + name);
    }

protected:
    LayoutParts() = default;
    explicit LayoutParts(Node& layout) : layout_(&layout) {}

    Node* layout_ = nullptr;
};
