#pragma once

#include "engine/scene/Node.h"

#include <deque>
#include <string>

/// Helpers for nodes that may have gone, and a log on the screen for looking at a device's traffic.
class KW {
public:
    /// Nothing happens when the node has gone already.
    static void remove(const Ref<Node>& node);
    /// Adds the child and lets it appear.
    static void addTo(Node& parent, std::unique_ptr<Node> child, int z = 0);

    // ---- The log. It records only while it is switched on.

    static inline bool isLog = false;
    /// The last lines, the oldest first.
    static inline std::deque<std::string> arr;
    /// Records a line and shows the log over the running scene, the newest line at the top. False while it is off.
    static bool setLog(const std::string& line);
};

/// Makes a view that is as wide as the design fit on a narrower screen.
void GlobalAutoSize(const Ref<Node>& node);
/// Shows a frame of a loaded sheet on a picture or button, which takes the frame's size. Without such a frame nothing
/// changes.
void GlobalUpdateSpriteFrame(const Ref<Node>& widget, const std::string& frameName);
/// Whether the file is a picture that can be shown. It is read only when it has changed.
bool image_file_ok(const std::string& path);
