#pragma once

#include "engine/scene/Node.h"

namespace ludo {

/// Tells the player that his turns play by themselves. It goes after ten seconds, or with its button.
class LudoGameAutoTip : public Node {
protected:
    void onEnter() override;
};

} // namespace ludo
