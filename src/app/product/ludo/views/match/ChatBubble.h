#pragma once

#include "app/utils/models/ChatMessage.h"
#include "engine/scene/Node.h"

class Label;
class Sprite;

namespace ludo {

/// What a player says, in a bubble beside his seat. It goes after some seconds, or with his next message.
class ChatBubble {
public:
    /// `node` is the bubble in the scene's layout.
    ChatBubble(Node& node, int viewSeat);

    void show(const ChatMessage& message, bool own);

private:
    void showEmotion(const std::string& number);
    void showVoice(const ChatMessage& message, bool own);
    void showText(const std::string& text);
    void pop();

    Node& node_;
    int viewSeat_;
    Vec2 place_;
    Node& back_;
    Sprite& image_;
    Label& text_;
    Sprite& voice_;
    Label& seconds_;
    Label& secondsSign_;
    Ref<Node> unheard_;
};

} // namespace ludo
