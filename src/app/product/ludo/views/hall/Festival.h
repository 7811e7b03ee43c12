#pragma once

class Node;

// What hangs in Ludo's hall while there is a festival.

namespace ludo {

/// Behind everything: the festival's sky, which only Arabic speakers see, and houses along the lower edge.
void decorateHall(Node& background);
/// Above the panel of a dialog, behind its edge: stars, a heart and a sheep that jumps for joy.
void decoratePanel(Node& panel);

} // namespace ludo
