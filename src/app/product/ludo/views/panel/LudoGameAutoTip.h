#pragma once

#include "engine/scene/Node.h"
#include "packages/mvc/Cover.h"

namespace ludo {

/// Tells the player that the server plays their turns. It closes with its button, or after ten seconds in which no
/// popup has covered it.
class LudoGameAutoTip : public Node, public Cover {
public:
    void onBack() override { remove(); }

protected:
    void onEnter() override;
};

} // namespace ludo
