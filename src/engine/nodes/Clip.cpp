#include "engine/nodes/Clip.h"

#include "engine/render/Renderer.h"

Clip::Clip(std::unique_ptr<Node> stencil, float alphaThreshold, bool inverted)
    : alphaThreshold_(alphaThreshold), inverted_(inverted)
{
    mask_ = add<Node>();
    content_ = add<Node>(); // from now on, add() puts children into this node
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
    return stencil_ && !inverted_ ? mask_->reach() : Node::ownReach();
}

void Clip::drawTree(Renderer& renderer, const Affine& parentToScreen, float parentAlpha)
{
    if (!visible())
        return;
    const Affine toScreen = parentToScreen * transform();
    renderer.beginStencil(alphaThreshold_, inverted_);
    drawTreeOf(*mask_, renderer, toScreen, 1); // a stencil that fades with the content would lose its shape
    renderer.useStencil();
    drawTreeOf(*content_, renderer, toScreen, cascadesOpacity() ? ownAlpha(parentAlpha) : parentAlpha);
    renderer.endStencil();
}
