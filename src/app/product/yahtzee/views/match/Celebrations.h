#pragma once

#include "app/product/yahtzee/model/RoomMessages.h"
#include "engine/scene/Node.h"

namespace yahtzee {

class Seat;

// What flies over the match's layout when something has gone well.

/// All but his seat grows dark, and his pet cheers. Elf Prince has a magic of his own.
void showFiveOfAKind(Node& layout, const Seat& seat);
constexpr int kElfPrince = 5029;

/// The word that a strong turn deserves, if any.
void showBanner(Node& layout, const ScoredTurn& turn);
/// They rise from a place on the screen.
void raisePoints(Node& layout, int points, Vec2 from);
/// The first six boxes have brought their bonus.
void showBonus(Node& layout);

/// Their pictures are no longer needed.
void releaseCelebrations();

} // namespace yahtzee
