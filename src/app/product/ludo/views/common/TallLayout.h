#pragma once

#include "engine/scene/Node.h"

#include <string>

namespace ludo {

/// For what is drawn for a tall phone, 576 points wide: it becomes smaller on a narrower screen.
void fitToPhone(Node& node);

/// The match's layout for this screen. A tall phone has more room above and below the board, and less beside the heads.
std::string matchLayout();

} // namespace ludo
