#include "engine/nodes/Clip.h"

#include "engine/render/Renderer.h"

Clip::Clip(std::unique_ptr<Node> stencil, float alphaThreshold, bool inverted)
    : alphaThreshold_(alphaThreshold), inverted_(inverted)
{
    setStencil(std::move(stencil));
}

void Clip::setStencil(std::unique_ptr<Node> stencil)
{
    if (stencil_ && stencil_->parent() == this)
        stencil_->remove();
    stencil_ = stencil ? add(std::move(stencil)) : nullptr;
}

void Clip::borrowStencil(Node& stencil)
{
    setStencil(nullptr);
    stencil_ = &stencil;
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

void Clip::drawTree(Renderer& renderer, const Affine& parentToScreen, float parentAlpha)
{
    if (!visible())
        return;
    const Affine toScreen = parentToScreen * transform();
    const float alpha = cascadesOpacity() ? ownAlpha(parentAlpha) : parentAlpha;
    renderer.beginStencil(alphaThreshold_, inverted_);
    if (stencil_)
        drawTreeOf(*stencil_, renderer, stencilToScreen(toScreen), 1); // fading content keeps its shape
    renderer.useStencil();
    for (Node* child : children())
        if (child != stencil_.get())
            drawTreeOf(*child, renderer, toScreen, alpha);
    renderer.endStencil();
}

/// The clip may be drawn into a picture and not on the screen, so a borrowed stencil is placed by where it lies from
/// here.
Affine Clip::stencilToScreen(const Affine& toScreen) const
{
    const Affine here = screenTransform();
    if (stencil_->parent() == this || !stencil_->parent() || !here.invertible())
        return toScreen;
    return toScreen * here.inverse() * stencil_->parent()->screenTransform();
}
