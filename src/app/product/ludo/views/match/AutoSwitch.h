#pragma once

#include "engine/scene/Node.h"

#include <functional>

namespace ludo {

/// Shows the own player that his turns play by themselves, and gives him back the dice.
class AutoSwitch {
public:
    /// `panel` is the switch in the scene's layout. The server answers with what it does.
    AutoSwitch(Node& panel, std::function<void()> onPlayMyself);

    void set(bool isAutoPlay);
    void setVisible(bool shown) { panel_.setVisible(shown); }
    void setCaptions();

private:
    Node& panel_;
    Node* spinner_; // while the server has not answered
};

} // namespace ludo
