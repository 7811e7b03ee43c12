#pragma once

#include "app/utils/models/BasePlayer.h"
#include "app/utils/models/ChatMessage.h"
#include "engine/scene/Node.h"

class Label;
class VoiceIcons;

/// A message in the chat panel of a match: the sender's face, and beside it a bubble with the name and the message, in
/// the sender's colour. In Arabic the row begins on the right.
class ChatRow : public Node {
public:
    ChatRow(const ChatMessage& message, const BasePlayer& sender, float width, VoiceIcons& icons);

private:
    void addHead(const BasePlayer& sender, float top);
    void addBubble(const BasePlayer& sender, Size size, float top);
    Node* addBody(const ChatMessage& message, VoiceIcons& icons);
    Node* addText(const std::string& text);
    Node* addFace(const std::string& number);
    Node* addVoice(const ChatMessage& message, VoiceIcons& icons);
    float across(float distance) const { return fromRight_ ? width_ - distance : distance; }
    /// Places a node `from` points from the side on which the row begins, with its upper edge at `top`.
    void place(Node& node, float from, float top) const;

    float width_;
    bool fromRight_;
};
