#pragma once

#include "app/product/yahtzee/config/YahtzeeConfigHelp.h"

#include <memory>

class Node;

namespace yahtzee {

/// Makes the card of an item, as in the backpack. A ribbon marks pets with a skill. Needs the sheet yahtzee_packace
/// besides those of all items.
std::unique_ptr<Node> makeItemCell(const ItemId& item);

} // namespace yahtzee
