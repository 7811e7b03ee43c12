#pragma once

#include "engine/scene/Node.h"

#include <functional>

namespace ludo {

/// The switch that shows that the server plays the player's turns.
class AutoSwitch {
public:
    /// `panel` is the switch in the scene's layout. A touch on it calls `onPlayMyself`, which has to ask the server to
    /// let the player play again. Call set() with the server's answer.
    AutoSwitch(Node& panel, std::function<void()> onPlayMyself);

    void set(bool isAutoPlay);
    void setVisible(bool shown) { panel_.setVisible(shown); }
    void setCaptions();

private:
    Node& panel_;
    Node* spinner_;
};

} // namespace ludo
