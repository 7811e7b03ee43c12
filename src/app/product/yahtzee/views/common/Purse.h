#pragma once

class Node;

namespace yahtzee {

/// Shows the player's gold and diamonds in the corner of a view, and keeps them up to date. The button beside them
/// opens the store.
void fillPurse(Node& view);

} // namespace yahtzee
