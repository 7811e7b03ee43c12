#pragma once

#include "engine/scene/Node.h"

#include <memory>
#include <string>

/// Loads the screens' layout files. A file that is missing or damaged gives an empty node.
class Layout {
public:
    /// Loads a layout and makes it as large as the screen.
    static std::unique_ptr<Node> loadLayer(const std::string& path);
    /// Loads a layout as large as the screen. If the screen is narrower than the design, all in the layout shrinks, so
    /// that a popup's panel fits.
    static std::unique_ptr<Node> loadPopup(const std::string& path);
    /// Loads a layout in the size that the file gives it, as a part for other views.
    static std::unique_ptr<Node> loadNode(const std::string& path);
    /// Widens a background picture to the edges of a wide window. loadLayer() does this by itself for a background that
    /// is as high as the design.
    static void stretch(Node& back);
};
