#pragma once

#include "app/product/yahtzee/model/GameUser.h"

namespace yahtzee {

/// Shows a player's face in a node, centred on its origin, `size` points wide: the avatar, or in the campaign the
/// opponent's pet.
void showFace(Node& place, const GameUser& room, const PlayerInfo& player, float size);
/// The player's name, or the pet's in the current language.
std::string playerName(const GameUser& room, const PlayerInfo& player);

} // namespace yahtzee
