#pragma once

#include "engine/scene/Node.h"

#include <functional>

class Button;

/// Over a private room that waits for its players: the number by which they find it, and what the player can do for the
/// match to begin. The button to press next catches the eye.
///
/// In its "tip_bg" the layout has the caption "text_room" with the number "text_code", the text "text_msg", and those
/// of "btn_invite" and "btn_start" that the game uses.
class PrivateRoomTip : public Node {
public:
    explicit PrivateRoomTip(std::string layout) : file_(std::move(layout)) {}

    /// The room as it stands, in the language that the player reads.
    struct Room {
        long long number = 0;
        std::string caption;
        std::string message;
        /// The captions of the buttons; without one, the player has no such button.
        std::string invite;
        std::string start;
        /// Enough players are here.
        bool isReady = false;
    };
    void show(const Room& room);

    std::function<void()> onInvite;
    /// Called once, until the room is shown as ready again.
    std::function<void()> onStart;

protected:
    void onEnter() override;

private:
    void showNumber(const Room& room, bool hasButton);
    Button* showButton(const char* name, const std::string& caption);
    void light(Button* button);

    const std::string file_;
    Node* panel_ = nullptr;
    float numberHeight_ = 0;
    Ref<Node> light_;
};
