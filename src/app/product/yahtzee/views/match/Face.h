#pragma once

#include "app/product/yahtzee/model/GameUser.h"

namespace yahtzee {

/// Shows a player's face in a node, centred on its origin, `size` points wide: the avatar, or the pet itself if that is
/// the opponent in the campaign.
void showFace(Node& place, const GameUser& room, const PlayerInfo& player, float size);
/// A player's name, or a pet's in the current language.
std::string playerName(const GameUser& room, const PlayerInfo& player);

} // namespace yahtzee
