#pragma once

#include "engine/base/Color.h"
#include "engine/render/Pictures.h"

#include <functional>
#include <vector>

class Node;

/// A picture that nodes are drawn into, away from the screen. Each drawing adds to the earlier ones, until clear(). A
/// Sprite that shows the picture's frame shows every change.
class Snapshot {
public:
    /// `size` in design points, with `density` pixels to a point.
    explicit Snapshot(Size size, float density = 1);

    /// Draws the nodes one after the other, each where it stands in its parent. They may be off stage or below a hidden
    /// node.
    void draw(const std::vector<Node*>& nodes);
    void draw(Node& node) { draw({&node}); }
    void clear();

    const FramePtr& frame() const { return frame_; }
    const Image& image() const;
    /// The pixel at a point, counted from the lower left corner like the nodes' places; transparent beyond the edges.
    Color at(Vec2 point) const;

private:
    FramePtr frame_;
    mutable Image image_; // empty when it has to be read again
};

/// Writes all that the screen shows at the next frame into a PNG in the writable folder and then calls back with its
/// full path, or with "" when it cannot be written.
void captureScreen(const std::string& name, std::function<void(const std::string& path)> saved);
