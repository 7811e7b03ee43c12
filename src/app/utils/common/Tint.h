#pragma once

#include "engine/scene/Node.h"

/// Lays a colour over the node and all that lies in it, texts too: the look of what is behind, or not yet open.
void tintNode(Node& node, Color color);
