#pragma once

#include "engine/scene/Node.h"

namespace guess {

class Picture;

/// A picture of a node, to save or to share.
class Keepsake {
public:
    /// Draws `picture` now, without its lowest `cut` points. After save() and share(), a notice tells the player how it
    /// went, if `scene` still exists.
    Keepsake(Node& scene, Node& picture, float cut = 0);

    void save() const;
    void share() const;

    static std::unique_ptr<Node> frame(const Picture& picture);

private:
    void say(const char* key) const;

    Node& scene_;
    std::string file_; // "" when the picture could not be written
};

} // namespace guess
