#pragma once

#include "engine/scene/Node.h"
#include "packages/mvc/Cover.h"

namespace ludo {

/// Tells the player that the server plays their turns.
class LudoGameAutoTip : public Node, public Cover {
public:
    void onBack() override { remove(); }

protected:
    void onEnter() override;
};

} // namespace ludo
