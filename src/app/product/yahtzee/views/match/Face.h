#pragma once

#include "app/product/yahtzee/model/GameUser.h"

namespace yahtzee {

/// Shows a player's face in a node, centred on its origin, `size` points wide: his avatar, or in the campaign the
/// opponent's pet.
void showFace(Node& place, const GameUser& room, const PlayerInfo& player, float size);
/// His name, or the pet's in the language that runs.
std::string playerName(const GameUser& room, const PlayerInfo& player);

} // namespace yahtzee
