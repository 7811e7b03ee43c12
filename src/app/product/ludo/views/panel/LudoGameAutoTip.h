#pragma once

#include "engine/scene/Node.h"
#include "packages/mvc/Cover.h"

namespace ludo {

/// Tells the player that the server plays their turns. It closes with its button or after ten seconds, which begin anew
/// when something has covered it: a turn is often missed behind a popup.
class LudoGameAutoTip : public Node, public Cover {
public:
    void onBack() override { remove(); }

protected:
    void onEnter() override;
};

} // namespace ludo
