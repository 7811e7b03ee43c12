#pragma once

#include "app/product/baloot/model/PlayerInfo.h"
#include "engine/scene/Node.h"

#include <string>

namespace baloot {

Node* showRoundFace(Node& node, long long playerId, const std::string& icon, float size);
Node* showFaceInRing(Node& ring, const PlayerInfo& player);

} // namespace baloot
