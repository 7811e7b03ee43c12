#pragma once

#include "engine/scene/Node.h"

/// Shows its children only where its stencil is opaque (inverted: only where it is not). Clips nest.
class Clip : public Node {
public:
    explicit Clip(std::unique_ptr<Node> stencil = nullptr, float alphaThreshold = 0.5f, bool inverted = false);

    /// The stencil lives on stage like a child, but its pixels are not shown. It may have children, move and change.
    void setStencil(std::unique_ptr<Node> stencil);
    /// A node that lives elsewhere on stage becomes the stencil, and goes on showing where it is.
    void borrowStencil(Node& stencil);
    Node* stencil() const { return stencil_.get(); }
    void setAlphaThreshold(float threshold);
    void setInverted(bool inverted);

protected:
    void drawTree(Renderer& renderer, const Affine& parentToScreen, float parentAlpha) override;

private:
    Affine stencilToScreen(const Affine& toScreen) const;

    Ref<Node> stencil_;
    float alphaThreshold_;
    bool inverted_;
};
