#pragma once

#include "engine/nodes/Sprite.h"

/// A picture cut round. Its edge is smooth, unlike that of a Clip, and it can share draw calls with other nodes.
class RoundSprite : public Sprite {
public:
    using Sprite::Sprite;

protected:
    void draw(Renderer& renderer, const Affine& toScreen, float alpha) override;
};
