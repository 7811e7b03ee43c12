#pragma once

#include "engine/scene/Node.h"

#include <functional>

namespace ludo {

class GameUser;

/// Over a private room that waits for its players: the number by which they find it, and the button with which its
/// owner starts the match.
class PrivateRoomTip : public Node {
public:
    explicit PrivateRoomTip(const GameUser& room) : room_(room) {}

    /// Called once, when there are enough players.
    std::function<void()> onStart;
    /// Who has come, who has left, and in which language.
    void refresh();

protected:
    void onEnter() override;

private:
    void showLight(Node& start, bool shown);

    const GameUser& room_;
    Node* panel_ = nullptr;
    float codeHeight_ = 0;
    Ref<Node> light_;
};

} // namespace ludo
