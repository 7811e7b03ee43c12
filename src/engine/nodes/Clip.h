#pragma once

#include "engine/scene/Node.h"

/// Shows its children only where its stencil is opaque (inverted: only where it is not).
class Clip : public Node {
public:
    explicit Clip(std::unique_ptr<Node> stencil = nullptr, float alphaThreshold = 0.5f, bool inverted = false);

    /// Sets the stencil. It lives on stage like a child, but is none of the children and does not show itself.
    void setStencil(std::unique_ptr<Node> stencil);
    Node* stencil() const { return stencil_.get(); }
    void setAlphaThreshold(float threshold);
    void setInverted(bool inverted);
    void setSize(Size size) override;

protected:
    void drawTree(Renderer& renderer, const Affine& parentToScreen, float parentAlpha) override;
    const Node& home() const override { return content_ ? *content_ : Node::home(); }
    Rect ownReach() const override;

private:
    Node* mask_ = nullptr;
    Node* content_ = nullptr;
    Ref<Node> stencil_;
    float alphaThreshold_;
    bool inverted_;
};
