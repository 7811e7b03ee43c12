#pragma once

class Node;

namespace yahtzee {

/// Shows the sky of a stage of the campaign at the top of the match.
void showSky(Node& layout, int stage);

} // namespace yahtzee
