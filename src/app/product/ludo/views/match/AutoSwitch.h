#pragma once

#include "engine/scene/Node.h"

#include <functional>

namespace ludo {

/// The switch that shows that the server plays the player's turns. With a touch on it, the player asks for their turns
/// back.
class AutoSwitch {
public:
    /// `panel` is the switch in the scene's layout. `onPlayMyself` asks the server. Call set() when it answers.
    AutoSwitch(Node& panel, std::function<void()> onPlayMyself);

    void set(bool isAutoPlay);
    void setVisible(bool shown) { panel_.setVisible(shown); }
    void setCaptions();

private:
    Node& panel_;
    Node* spinner_; // shows until the server has answered
};

} // namespace ludo
