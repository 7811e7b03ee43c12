#pragma once

#include "app/utils/models/ChatMessage.h"
#include "engine/scene/Node.h"

class Label;
class Sprite;

/// How large a game's bubbles are.
struct BubbleStyle {
    Size face{100, 87};
    float height = 53;
    /// Space around a text, on both sides together.
    Size air{20, 20};
    float textWidth = 160;
    float leastWidth = 180;
};

/// The bubble beside a seat, with what that player says. It shows each message for some seconds, or until the next.
class ChatBubble {
public:
    /// `node` is the bubble in the match's layout. In its "send_bg" it has a "chat_image", a "chat_ttf", and for voice
    /// messages "voice" and "voice_time". With a new message, the bubble jumps to its place; `from` is where the jump
    /// begins, relative to that place. `mirrored`: for a bubble on the right side of the screen.
    ChatBubble(Node& node, Vec2 from, bool mirrored, const BubbleStyle& style = {});

    void show(const ChatMessage& message, bool own);
    /// Shows something that belongs to the game, such as a bid.
    void say(const std::string& text, float seconds);
    void hide();

private:
    void clear();
    void showFace(const std::string& number);
    void showVoice(const ChatMessage& message, bool own);
    void showText(const std::string& text);
    void jump();

    Node& node_;
    Vec2 place_;
    ActionRun jump_;
    const Vec2 from_;
    const bool mirrored_;
    const BubbleStyle style_;
    Node& back_;
    Sprite& image_;
    Label& text_;
    Sprite& voice_;
    Label& seconds_;
    Ref<Node> unheard_;
};
