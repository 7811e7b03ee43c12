#pragma once

#include "app/product/ludo/model/GameUser.h"
#include "engine/nodes/Label.h"

#include <string>

namespace ludo {

/// The colour of a player's pieces, as the names of pictures have it; "ludo" for somebody whom the room does not know.
std::string pieceColour(const GameUser& room, long long playerId);

/// Shows a player's face, `size` points wide, in the "head" of a row or card, and gives the "ring" around it the
/// player's colour.
void showResultHead(Node& row, const GameUser& room, long long playerId, float size);

/// Shows a player's name within a width. A name that is slightly too long becomes smaller, so that "Player 1" and
/// "Player 2" can be told apart. A longer one is cut.
void showResultName(Label& label, const std::string& name, float width);

} // namespace ludo
