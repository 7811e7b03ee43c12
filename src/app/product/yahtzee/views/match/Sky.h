#pragma once

class Node;

namespace yahtzee {

void showSky(Node& layout, int stage);

} // namespace yahtzee
