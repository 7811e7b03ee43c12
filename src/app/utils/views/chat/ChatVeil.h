#pragma once

#include "engine/scene/Node.h"

#include <functional>
#include <string>

/// The part of the screen that a chat panel takes up in a match. It lies between the upper and the lower row of
/// buttons, which stay in reach, and keeps the touches that begin on it. A sheet at the foot of the screen (a "foot" in
/// the layout) covers the lower buttons, and leaves all touches above it to the match.
class ChatVeil : public Node {
public:
    /// Shows the layout. If it has a "side_bar", that points at the button.
    ChatVeil(const Node& button, const std::string& layout);

    /// Called for a touch beside the panel.
    std::function<void()> onBeside;

private:
    void keepAllTouches(const Node* sheet);
    void keepTouchesOn(Node& foot);
    void place(const Node& button, Node& panel);
};
