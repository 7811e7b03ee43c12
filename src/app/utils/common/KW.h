#pragma once

#include "engine/scene/Node.h"

#include <string>

class KW {
public:
    /// Removes a node, unless it has gone already.
    static void remove(const Ref<Node>& node);
};

/// Shrinks a view as much as the screen is narrower than the design, now and whenever the window changes.
void GlobalAutoSize(const Ref<Node>& node);
/// Shows a frame of a loaded sheet on a picture or button, which takes the frame's size. Without such a frame nothing
/// changes.
void GlobalUpdateSpriteFrame(const Ref<Node>& widget, const std::string& frameName);
/// Whether the file is a picture that can be shown. The file is not read each time.
bool image_file_ok(const std::string& path);
