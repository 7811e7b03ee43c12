#pragma once

#include "engine/scene/Node.h"

#include <memory>
#include <string>

/// Node trees from files, which are written as docs/layouts.md explains.
class LayoutFile {
public:
    /// Builds the nodes of a file: "layout/ludo/Scene_Ludo_Hall", with any ending, is
    /// res/layout/ludo/Scene_Ludo_Hall.xml. The file is read once; further copies are cheap. Nothing when it is missing
    /// or damaged.
    static std::unique_ptr<Node> load(const std::string& name);

    static void readAhead(const std::string& name);

    /// Works out the positions and sizes below the root that a file gives as a share of the parent's size. What code
    /// has changed stays. Only needed after adding a loaded node that has such a share itself, since load() takes the
    /// screen for its parent: from then on, nodes follow their parent's size by themselves.
    static void fit(Node& root);

    /// Tells whether the interface is read from right to left: what a file marks with `mirror` then lies on the other
    /// side. False until the client sets a function of its own.
    static bool (*isFromRight)();
    /// Moves the nodes below `root` that are marked with `mirror` to the side where they belong now. To be called when
    /// isFromRight() has changed.
    static void changeSides(Node& root);

    static void releaseAll();
};
