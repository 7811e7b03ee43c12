#pragma once

class Node;

namespace yahtzee {

/// Shows the sky of a stage of the campaign at the top of the match: a picture, and what drifts through it. `realm` is
/// the number of the stage, not of its realm.
void showSky(Node& layout, int realm);

} // namespace yahtzee
