#pragma once

#include <string>

class Node;

namespace yahtzee {

/// Tells in a box how long the season still lasts. Its `icon` becomes a clock that ticks.
void startSeasonClock(Node& box);
/// "Ends in: 1d 01h": the two largest units.
std::string endsIn(long long seconds);

} // namespace yahtzee
