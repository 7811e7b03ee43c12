#pragma once

#include "app/product/yahtzee/config/YahtzeeConfigHelp.h"

#include <memory>

class Node;

namespace yahtzee {

/// Makes the card of an item, as in the backpack. Needs the sheets yahtzee_icon and yahtzee_pet_icon.
std::unique_ptr<Node> makeItemCell(const ItemId& item);

} // namespace yahtzee
