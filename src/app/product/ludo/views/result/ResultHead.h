#pragma once

#include "app/product/ludo/model/GameUser.h"
#include "engine/nodes/Label.h"

#include <string>

namespace ludo {

/// The colour of a player's pieces, as the pictures name it. Whoever has left the room has the game's.
std::string pieceColour(const GameUser& room, long long playerId);

/// Shows a player's face in the "head" of a row or card, so wide, and gives the "ring" around it his colour. Whoever
/// has left the room has no face of his own.
void showResultHead(Node& row, const GameUser& room, long long playerId, float size);

/// Shows a player's name, smaller where there is little room. A long one is cut, but not so short that one cannot tell
/// "Player 1" from "Player 2".
void showResultName(Label& label, const std::string& name, float width);

} // namespace ludo
