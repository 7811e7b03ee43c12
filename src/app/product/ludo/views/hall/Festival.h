#pragma once

class Node;

// Decorations of Ludo's hall during a festival.

namespace ludo {

/// Adds the festival's sky, which only shows in Arabic, and houses along the lower edge.
void decorateHall(Node& background);
/// Adds stars, a heart and a sheep that jumps for joy above a dialog's panel, behind its edge.
void decoratePanel(Node& panel);

} // namespace ludo
