#pragma once

#include "engine/scene/Node.h"

#include <string>

namespace ludo {

/// Scales a node that is drawn for a tall phone, 576 points wide: it becomes smaller on a narrower screen.
void fitToPhone(Node& node);

/// The match's layout for this screen. A tall phone has more room above and below the board, and less beside the heads.
std::string matchLayout();
/// Scales the board or a seat to the screen's width. A match that was laid out for a tall phone stays that small in
/// a window that becomes wide, since its layout needs the room above and below the board.
void fitToMatch(Node& node);

} // namespace ludo
