#pragma once

#include "app/product/yahtzee/config/YahtzeeConfigHelp.h"
#include "engine/base/Geometry.h"

class Node;
class ScrollView;
class Sprite;

// What a player can own or win: pets, dice, scratch cards and currencies.

namespace yahtzee {

/// Shows an item's picture. `room`: the length of its longer side.
void showItem(Sprite& picture, const ItemId& item, float room);
/// Stands an item on a node's origin. A pet shows from head to foot, and moves if `isAlive`.
void standItem(Node& place, const ItemId& item, float scale, bool isAlive = false);
/// Returns the text for a number of items: "x3" for things, and just the amount for currencies and experience.
std::string countOf(const ItemId& item, int count);
std::string nameOf(const ItemId& item);

/// Lays the cells of a list in lines, from the right in Arabic. `above`: the space over the first line and below the
/// last.
void layInLines(ScrollView& view, size_t columns, Size pitch, float above);

} // namespace yahtzee
