#pragma once

class Node;

namespace yahtzee {

/// Tells in a box how long the season still lasts. Its `icon` becomes a clock that ticks.
void startSeasonClock(Node& box);

} // namespace yahtzee
