#pragma once

#include "app/product/ludo/model/GameUser.h"
#include "engine/nodes/Label.h"

#include <string>

namespace ludo {

/// The colour of a player's pieces, as the pictures name it. Whoever has left the room has the game's.
std::string pieceColour(const GameUser& room, long long playerId);

/// Shows a player's face in the "head" of a row or card, so wide, and gives the "ring" around it his colour. Whoever
/// has left the room has no face of his own, and who plays on somebody else's device has that of his piece.
void showResultHead(Node& row, const GameUser& room, long long playerId, float size);

/// Shows a player's name, a little smaller where that is enough, so that one can tell "Player 1" from "Player 2". Else
/// it is cut, and as large as the others.
void showResultName(Label& label, const std::string& name, float width);

} // namespace ludo
