#pragma once

#include "engine/scene/Node.h"

#include <memory>
#include <string>

/// Loads the screens' layout files. Each root has the tag -1. A file that is missing or damaged gives an empty node.
class Layout {
public:
    /// As large as the screen.
    static std::unique_ptr<Node> loadLayer(const std::string& path);
    /// The same, smaller on a screen that is narrower than the design, so that a popup's panel has room.
    static std::unique_ptr<Node> loadPopup(const std::string& path);
    /// As the file has it: a part for other views.
    static std::unique_ptr<Node> loadNode(const std::string& path);
    /// A picture that lies behind others reaches the edges of a wide window. Those of whole screens do so by
    /// themselves.
    static void stretch(Node& back);
};
