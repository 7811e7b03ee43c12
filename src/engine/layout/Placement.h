#pragma once

#include "engine/layout/Length.h"
#include "engine/scene/Node.h"

#include <array>

/// Keeps a node where its layout file wants it, relative to the parent's size.
class Placement {
public:
    enum Side { X, Y, Width, Height };

    /// Points take effect at once; a share of the parent's side does so with the next layout pass.
    static void set(Node& node, Side side, Length length);
    /// The layout pass: works out anew what depends on the size of `root`, all the way down. What code has set to
    /// another value meanwhile stays.
    static void fit(Node& root);
    /// The same for the node itself, in a parent of this size.
    static void fitInto(Node& node, Size parent);

private:
    struct Rule {
        Length length;
        float applied = 0;
        bool wasApplied = false;
    };
    std::array<Rule, 4> rules_;
};
