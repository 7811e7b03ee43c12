#pragma once

#include "engine/scene/Node.h"

#include <string>

namespace baloot {

/// Shows a player's face, cut round, in a node.
Node* showRoundFace(Node& node, long long playerId, const std::string& icon, float size);

} // namespace baloot
