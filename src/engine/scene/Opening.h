#pragma once

#include "engine/scene/Node.h"
#include "engine/scene/Scene.h"

#include <memory>
#include <vector>

/// Sees to it that nobody sees a view without its pictures. What comes on stage stays hidden while they are being read,
/// and does not move yet: its actions begin when it shows. Timers and messages go on. Before a whole scene, that is the
/// last picture of the one before; who waits for long sees a sign.
class Opening {
public:
    /// Makes what shows that the player has to wait, once that has taken long. Before, it is asked in each frame, and
    /// gives nothing but a sign that they have seen up to now. Null in programs that have no such sign.
    static inline std::unique_ptr<Node> (*makeSign)(bool isLong) = nullptr;
    /// The sign of another wait. The last scene's picture is without it, since `makeSign` shows it again.
    Ref<Node> ownSign;

    /// Brings a node on stage.
    void enter(Node& node);
    /// The scene is about to make room for the next one.
    void keepPictureOf(Scene& scene);
    /// A frame has passed: shows what is complete by now.
    void advance();

    /// What it shows, or something in it, is still being read.
    static bool lacksPicture(const Node& node);
    /// Whether the node is, or lies in, something that does not show yet.
    bool holds(const Node& node) const;
    /// The last scene's picture is still right, and nobody sees the new one.
    bool keepsPicture() const { return isSceneHidden_ && !sign_; }
    bool hidesScene() const { return isSceneHidden_; }
    void draw(Renderer& renderer);
    void end();

private:
    void hide(Node& node);
    void show(Node& node);
    void showSign(bool isLong);
    void setCover(std::unique_ptr<Scene> cover);

    std::vector<Ref<Node>> hidden_;
    bool isSceneHidden_ = false;
    int depth_ = 0; // of what enters while something else does
    double since_ = 0;
    std::unique_ptr<Scene> cover_; // over all that shows: the last scene's picture and the sign
    Ref<Node> sign_;
};
