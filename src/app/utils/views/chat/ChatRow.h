#pragma once

#include "app/utils/models/BasePlayer.h"
#include "app/utils/models/ChatMessage.h"
#include "engine/scene/Node.h"

class Label;
class VoiceIcons;

/// A message in the chat panel of a match: the sender's face, and beside it a bubble with his name and what he says, in
/// the colour of his seat. In Arabic all of it stands on the right.
class ChatRow : public Node {
public:
    /// `width` is that of the list it goes to.
    ChatRow(const ChatMessage& message, const BasePlayer& sender, float width, VoiceIcons& icons);

private:
    void addHead(const BasePlayer& sender, float top);
    void addBubble(const BasePlayer& sender, Size size, float top);
    Node* addBody(const ChatMessage& message, VoiceIcons& icons);
    Node* addText(const std::string& text);
    Node* addFace(const std::string& number);
    Node* addVoice(const ChatMessage& message, VoiceIcons& icons);
    /// Measured from the side from which one reads.
    float across(float distance) const { return fromRight_ ? width_ - distance : distance; }
    /// Where a line begins: its upper corner on that side.
    void place(Node& node, float from, float top) const;

    float width_;
    bool fromRight_;
};
