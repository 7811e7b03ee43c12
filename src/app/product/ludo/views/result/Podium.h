#pragma once

#include "app/product/ludo/model/GameUser.h"

class Puppet;

namespace ludo {

enum class Mood { Joy, Glad, Wry };

Puppet& addPiece(Node& foot, const std::string& colour, Mood mood);

/// Builds the stage over a match's result: a piece for each player, the best first. It fills the screen above `floor`.
void showPodium(Node& stage, float floor, const GameUser& room, const Result& result);

} // namespace ludo
