#pragma once

#include "engine/scene/Node.h"

/// A rectangle in one colour, as large as the screen unless it is given a size.
class ColorLayer : public Node {
public:
    explicit ColorLayer(Color color, float opacity = 255);
    ColorLayer(Color color, float opacity, Size size);

protected:
    void draw(Renderer& renderer, const Affine& toScreen, float alpha) override;
};
