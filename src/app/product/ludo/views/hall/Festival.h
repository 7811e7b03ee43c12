#pragma once

class Node;

// Decorations of Ludo's hall during a festival.

namespace ludo {

/// Adds the festival's sky, which only shows in Arabic, and houses along the lower edge.
void decorateHall(Node& background);
/// Adds stars, a heart and a sheep that jumps for joy around a dialog's panel, behind its edge, and houses below it.
void decorateSetup(Node& panel);
/// Changes the decorations around that panel while it shows the player's own team: the sheep stands in the place of the
/// houses, and there are more stars.
void decorateTeam(Node& panel);

} // namespace ludo
