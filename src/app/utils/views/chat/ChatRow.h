#pragma once

#include "app/utils/models/BasePlayer.h"
#include "app/utils/models/ChatMessage.h"
#include "engine/scene/Node.h"

class Label;
class VoiceIcons;

/// A message in the chat panel of a match: the sender's name, and below it what he says, with a bar in the colour of
/// his seat. In Arabic all of it stands on the right.
class ChatRow : public Node {
public:
    /// `listWidth` is that of the list it goes to. It narrows the row by the list's margins.
    ChatRow(const ChatMessage& message, const BasePlayer& sender, float listWidth, VoiceIcons& icons);

private:
    Node* addBody(const ChatMessage& message, bool own, VoiceIcons& icons);
    Node* addText(const std::string& text);
    Node* addVoice(const ChatMessage& message, bool own, VoiceIcons& icons);
    /// Where a line begins: its upper corner on the side from which one reads.
    void place(Node& node, float top) const;

    float width_;
    bool fromRight_;
};
