#include "app/utils/common/SideBySide.h"

#include "app/Globals.h"
#include "engine/scene/Node.h"

#include <algorithm>

void placeSideBySide(std::vector<Node*> nodes, float gap)
{
    if (LANGUAGE == "ar")
        std::reverse(nodes.begin(), nodes.end());
    float width = -gap;
    for (const Node* node : nodes)
        width += node->size().width * node->scale() + gap;
    float left = (nodes.front()->parent()->size().width - width) / 2;
    for (Node* node : nodes) {
        node->setAnchor({0, node->anchor().y});
        node->setPosition(left, node->position().y);
        left += node->size().width * node->scale() + gap;
    }
}
