#pragma once

class Node;

namespace yahtzee {

/// Shows what the player owns in the corner of a view, and keeps it up to date; the button there leads to the store.
void fillPurse(Node& view);

} // namespace yahtzee
