#pragma once

class Node;

// Decorations of Ludo's hall during a festival.

namespace ludo {

/// Adds the festival's sky, which only shows in Arabic, and houses along the lower edge.
void decorateHall(Node& background);
/// Adds stars, a heart and a sheep that jumps for joy on top of a dialog's panel, and houses along the screen's lower
/// edge.
void decorateSetup(Node& panel);
/// Changes the decorations of decorateSetup() when the panel shows the player's own team: the sheep takes the place of
/// the houses, and there are more stars.
void decorateTeam(Node& panel);

} // namespace ludo
