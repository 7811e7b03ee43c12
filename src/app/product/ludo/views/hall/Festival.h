#pragma once

class Node;

// What hangs in Ludo's hall while there is a festival.

namespace ludo {

/// Behind everything: the festival's sky, which only Arabic speakers see, and houses along the lower edge.
void decorateHall(Node& background);
/// Around the panel of a dialog, behind its edge: stars, a heart and a sheep that jumps for joy, and houses below.
void decorateSetup(Node& panel);
/// Makes more room around that panel when it shows the player's own team: the sheep has the place of the houses, and
/// there are more stars.
void decorateTeam(Node& panel);

} // namespace ludo
