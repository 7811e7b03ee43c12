#pragma once

#include "engine/scene/Node.h"
#include "packages/mvc/Cover.h"

namespace ludo {

/// Tells the player that his turns play by themselves. It goes with its button, or ten seconds after whatever lay over
/// it: a turn is often missed behind a popup.
class LudoGameAutoTip : public Node, public Cover {
public:
    void onBack() override { remove(); }

protected:
    void onEnter() override;
};

} // namespace ludo
