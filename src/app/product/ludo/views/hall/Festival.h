#pragma once

class Node;

// Decorations of Ludo's hall during a festival.

namespace ludo {

void decorateHall(Node& background);
/// Adds stars, a heart and a sheep that jumps for joy on top of a dialog's panel, and houses along the screen's lower
/// edge.
void decorateSetup(Node& panel);
/// Changes the decorations of decorateSetup() when the panel shows the player's own team.
void decorateTeam(Node& panel);

} // namespace ludo
