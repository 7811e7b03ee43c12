#include "app/utils/common/Tint.h"

void tintNode(Node& node, Color color)
{
    const auto mix = [](int a, int b) { return a * b / 255; };
    const Color own = node.color();
    node.setColor({mix(own.r, color.r), mix(own.g, color.g), mix(own.b, color.b)});
    for (Node* child : node.children())
        tintNode(*child, color);
}
