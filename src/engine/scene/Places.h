#pragma once

#include "engine/scene/Node.h"

inline Vec2 middleOf(const Node& node)
{
    return node.toScreen({node.size().width / 2, node.size().height / 2});
}

inline Rect areaOf(const Node& node)
{
    return node.screenTransform().bounds({0, 0, node.size().width, node.size().height});
}
inline Vec2 middleOf(const Rect& area)
{
    return {area.x + area.width / 2, area.y + area.height / 2};
}
