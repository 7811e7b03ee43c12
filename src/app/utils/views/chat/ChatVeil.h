#pragma once

#include "engine/scene/Node.h"

#include <functional>
#include <string>

/// The layer with a chat panel over a match. Usually it lies between the upper and the lower row of buttons, which can
/// still be pressed, and lets no touch through. If the layout has a "foot", the panel is a sheet at the foot of the
/// screen: it covers the lower buttons, and touches above it go on to the match.
class ChatVeil : public Node {
public:
    /// Shows the layout. Its "side_bar", if it has one, points at `button`, which has opened the chat.
    ChatVeil(const Node& button, const std::string& layout);

    std::function<void()> onBeside;

private:
    void keepAllTouches(const Node* sheet);
    void keepTouchesOn(Node& foot);
    void place(const Node& button, Node& panel);
};
