#pragma once

#include "engine/scene/Node.h"

namespace ludo {

/// Keeps touches from the board while the room fills. The buttons above and below it stay in reach.
class LudoPopUpGameView : public Node {
protected:
    void onEnter() override;
};

} // namespace ludo
