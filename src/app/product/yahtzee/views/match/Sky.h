#pragma once

class Node;

namespace yahtzee {

/// Shows the sky of a stage of the campaign at the top of the match: a picture, and what drifts through it. `stage` is
/// its number.
void showSky(Node& layout, int stage);

} // namespace yahtzee
