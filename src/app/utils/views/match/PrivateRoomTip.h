#pragma once

#include "engine/scene/Node.h"

#include <functional>

class Button;

/// The panel over a table that waits for its players. At a private table, it shows the number by which they find the
/// table, and what the player can do for the match to begin.
///
/// The layout has a "tip_bg", and in it the caption "text_room" and the text "text_msg". The number "text_code",
/// "btn_invite" and "btn_start" are there if the table uses them.
class PrivateRoomTip : public Node {
public:
    explicit PrivateRoomTip(std::string layout) : file_(std::move(layout)) {}

    /// What the panel shows of the room. The texts are in the player's language.
    struct Room {
        long long number = 0;
        std::string caption;
        std::string message;
        /// The captions of the buttons. A button without a caption does not show.
        std::string invite;
        std::string start;
        bool isReady = false;
    };
    void show(const Room& room);

    std::function<void()> onInvite;
    /// Called for "btn_start", which cannot be pressed again before the room is shown anew.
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
