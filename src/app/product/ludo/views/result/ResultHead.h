#pragma once

#include "app/product/ludo/model/GameUser.h"
#include "engine/scene/Node.h"

#include <string>

namespace ludo {

/// Shows a player's face in the "head" of a row or card, in the shape of a frame that becomes so wide. Whoever has left
/// the room has no face of his own.
void showResultHead(Node& row, const GameUser& room, long long playerId, const std::string& shape, float size);

/// A name that has more characters than this is cut.
std::string resultName(const std::string& name, int length);

} // namespace ludo
