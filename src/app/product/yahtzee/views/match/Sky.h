#pragma once

class Node;

namespace yahtzee {

/// Shows the sky of a realm of the campaign at the top of the match: a picture, and what drifts through it.
void showSky(Node& layout, int realm);

} // namespace yahtzee
