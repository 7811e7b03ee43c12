#pragma once

#include "engine/scene/Node.h"

/// Where on the screen the middle of a node lies: there a finger touches it, and things fly from there.
inline Vec2 middleOf(const Node& node)
{
    return node.toScreen({node.size().width / 2, node.size().height / 2});
}
