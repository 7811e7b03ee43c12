#pragma once

#include "engine/scene/Node.h"
#include "engine/scene/Scene.h"

#include <functional>
#include <memory>
#include <vector>

/// Hides each node that comes on stage until its pictures have been read. Meanwhile the node's timers run and it gets
/// events, but its actions wait (unless Node::keepsTime). While a whole scene is hidden, the last picture of the scene
/// before it stays. Then this picture fades out over the new scene, which the player can use already.
class Opening {
public:
    /// Makes the sign that asks the player to wait. Returns null while none is needed, and is then called again in the
    /// next frame. `isLong` says whether the player has waited long already.
    static inline std::unique_ptr<Node> (*makeSign)(bool isLong) = nullptr;
    /// The sign by which a scene itself asks the player to wait. It is left out of the scene's last picture, since
    /// `makeSign` puts a new one over that.
    Ref<Node> ownSign;

    void enter(Node& node);
    void keepPictureOf(Scene& scene);
    void advance();

    /// Whether a picture of the node, or of something in it, is still being read.
    static bool lacksPicture(const Node& node);
    /// Whether this class hides the node, or a node in which it lies.
    bool holds(const Node& node) const;
    /// Whether nothing but the last scene's picture shows, which need not be drawn again.
    bool keepsPicture() const { return isSceneHidden_ && !sign_; }
    bool hidesScene() const { return isSceneHidden_; }
    void draw(Renderer& renderer);
    void clear() { setCover(nullptr); }

private:
    void hide(Node& node);
    void show(Node& node);
    void end();
    void showSign(bool isLong);
    void keepPicture(const std::function<void(Renderer& renderer)>& paint);
    void setCover(std::unique_ptr<Scene> cover);

    std::vector<Ref<Node>> hidden_;
    bool isSceneHidden_ = false;
    int depth_ = 0;
    double since_ = 0;
    std::unique_ptr<Scene> cover_; // drawn over the scene: the last scene's picture, the sign, both, or nothing
    Ref<Node> sign_;
};
