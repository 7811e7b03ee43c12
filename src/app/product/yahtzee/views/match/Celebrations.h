#pragma once

#include "app/product/yahtzee/model/RoomMessages.h"
#include "engine/scene/Node.h"

namespace yahtzee {

class Seat;

/// Celebrates a five of a kind: all but the seat grows dark, its pet cheers, and the player's dice jump for joy. If the
/// pet is the Elf Prince, he works magic instead.
void showFiveOfAKind(Node& layout, const Seat& seat);
constexpr int kElfPrince = 5029;

/// Praises a strong turn with a word. Does nothing for other turns.
void showBanner(Node& layout, const ScoredTurn& turn);
/// Lets points rise from a place on the screen.
void raisePoints(Node& layout, int points, Vec2 from);
/// Celebrates the bonus of the first six boxes.
void showBonus(Node& layout);

void releaseCelebrations();

} // namespace yahtzee
