#pragma once

#include "app/product/baloot/model/PlayerInfo.h"
#include "engine/scene/Node.h"

#include <string>

namespace baloot {

/// Shows a player's face, cut round, in a node.
Node* showRoundFace(Node& node, long long playerId, const std::string& icon, float size);
/// Shows a player's round face in a ring.
Node* showFaceInRing(Node& ring, const PlayerInfo& player);

} // namespace baloot
