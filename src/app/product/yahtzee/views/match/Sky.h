#pragma once

class Node;

namespace yahtzee {

/// Puts the sky of a realm of the campaign over a match: its picture, and what drifts through it.
void showSky(Node& layout, int realm);

} // namespace yahtzee
