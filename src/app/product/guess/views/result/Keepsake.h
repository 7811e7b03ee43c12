#pragma once

#include "engine/scene/Node.h"

namespace guess {

class Picture;

/// A picture of a node as it looks now, to save or to share.
class Keepsake {
public:
    /// Draws the node now, without its lowest `cut` points. After save() and share(), the player reads how it went, if
    /// `scene` still exists.
    Keepsake(Node& scene, Node& picture, float cut = 0);

    void save() const;
    void share() const;

    /// Makes a framed view of what has been drawn so far.
    static std::unique_ptr<Node> frame(const Picture& picture);

private:
    void say(const char* key) const;

    Node& scene_;
    std::string file_; // "" when it could not be written
};

} // namespace guess
