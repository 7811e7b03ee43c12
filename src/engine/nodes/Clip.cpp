#include "engine/nodes/Clip.h"

#include "engine/render/Renderer.h"

Clip::Clip(std::unique_ptr<Node> stencil, float alphaThreshold, bool inverted)
    : alphaThreshold_(alphaThreshold), inverted_(inverted)
{
    mask_ = add<Node>();
    content_ = add<Node>(); // from now on it takes in what is added
    setStencil(std::move(stencil));
}

void Clip::setStencil(std::unique_ptr<Node> stencil)
{
    mask_->removeChildren();
    stencil_ = stencil ? mask_->add(std::move(stencil)) : nullptr;
    changed();
}

void Clip::setAlphaThreshold(float threshold)
{
    alphaThreshold_ = threshold;
    changed();
}

void Clip::setInverted(bool inverted)
{
    inverted_ = inverted;
    changed();
}

void Clip::setSize(Size size)
{
    Node::setSize(size);
    mask_->setSize(size);
    content_->setSize(size);
}

Rect Clip::ownReach() const
{
    return ownsStencil() && !inverted_ ? mask_->reach() : Node::ownReach();
}

void Clip::drawTree(Renderer& renderer, const Affine& parentToScreen, float parentAlpha)
{
    if (!visible())
        return;
    const Affine toScreen = parentToScreen * transform();
    renderer.beginStencil(alphaThreshold_, inverted_);
    if (ownsStencil())
        drawTreeOf(*mask_, renderer, toScreen, 1); // content that fades keeps its shape
    else if (stencil_)
        drawBorrowed(renderer, toScreen);
    renderer.useStencil();
    drawTreeOf(*content_, renderer, toScreen, cascadesOpacity() ? ownAlpha(parentAlpha) : parentAlpha);
    renderer.endStencil();
}

/// The clip may be drawn into a picture instead of on the screen, so the stencil is placed by where it lies from here.
void Clip::drawBorrowed(Renderer& renderer, const Affine& toScreen) const
{
    const Affine here = screenTransform();
    if (here.invertible() && stencil_->parent())
        drawTreeOf(*stencil_, renderer, toScreen * here.inverse() * stencil_->parent()->screenTransform(), 1);
}
