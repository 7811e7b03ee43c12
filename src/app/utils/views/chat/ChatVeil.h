#pragma once

#include "engine/scene/Node.h"

#include <functional>
#include <string>

/// What the panels above a match's chat buttons lie in, between the upper and the lower row of buttons. It keeps the
/// touches that begin on it; the buttons stay in reach. A sheet at the "foot" of the screen covers them, and leaves all
/// that lies above it to the match.
class ChatVeil : public Node {
public:
    /// Shows the layout. If it has a "side_bar", that points at the button.
    ChatVeil(const Node& button, const std::string& layout);

    /// A touch on what lies around the panel.
    std::function<void()> onBeside;

private:
    void keepAllTouches(const Node* sheet);
    void keepTouchesOn(Node& foot);
    void place(const Node& button, Node& panel);
};
