#pragma once

#include "engine/nodes/ColorLayer.h"

#include <string>

namespace ludo {

/// What the panels above the chat buttons lie in: a dark layer between the upper and the lower row of buttons. It keeps
/// the touches that begin on it; the buttons stay in reach.
class SocialMask : public ColorLayer {
public:
    /// Shows the layout, whose "side_bar" points at the button.
    SocialMask(const Node& button, const std::string& layout);
};

} // namespace ludo
