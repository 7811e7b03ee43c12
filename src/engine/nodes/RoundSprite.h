#pragma once

#include "engine/nodes/Sprite.h"

/// A picture cut round, with a smooth edge, which a Clip lacks. It shares draw calls with what lies around it.
class RoundSprite : public Sprite {
public:
    using Sprite::Sprite;

protected:
    void draw(Renderer& renderer, const Affine& toScreen, float alpha) override;
};
