#pragma once

class Node;

namespace yahtzee {

/// Puts the sky of a stage of the campaign over the match: its picture, and what drifts through it.
void showSky(Node& layout, int realm);

} // namespace yahtzee
