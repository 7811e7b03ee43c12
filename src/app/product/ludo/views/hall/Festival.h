#pragma once

class Node;

// Decorations of Ludo's hall during a festival.

namespace ludo {

void decorateHall(Node& background);
void decorateSetup(Node& panel);
/// Changes the decorations of decorateSetup() when the panel shows the player's own team.
void decorateTeam(Node& panel);

} // namespace ludo
