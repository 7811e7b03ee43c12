#pragma once

#include "engine/scene/Node.h"

namespace guess {

class Picture;

/// A picture to keep or to show around, as it is at this moment. The scene tells the player how it went.
class Keepsake {
public:
    /// Draws the node now, without its lowest `cut` points. `scene` has to last until the host has answered.
    Keepsake(Node& scene, Node& picture, float cut = 0);

    void save() const;
    void share() const;

    /// What has been drawn so far, in a frame.
    static std::unique_ptr<Node> frame(const Picture& picture);

private:
    void say(const char* key) const;

    Node& scene_;
    std::string file_; // "" when it could not be written
};

} // namespace guess
