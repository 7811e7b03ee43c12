#include "engine/nodes/ColorLayer.h"

#include "engine/render/Renderer.h"
#include "engine/scene/Stage.h"

ColorLayer::ColorLayer(Color color, float opacity) : ColorLayer(color, opacity, Stage::get().size()) {}

ColorLayer::ColorLayer(Color color, float opacity, Size size)
{
    setColor(color);
    setOpacity(opacity);
    setSize(size);
}

void ColorLayer::draw(Renderer& renderer, const Affine& toScreen, float alpha)
{
    renderer.drawColor(toScreen, {0, 0, size().width, size().height}, color(), alpha);
}
