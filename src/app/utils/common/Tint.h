#pragma once

#include "engine/scene/Node.h"

/// Lays a colour over the node and all that lies in it, texts too.
void tintNode(Node& node, Color color);
