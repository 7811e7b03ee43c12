#pragma once

#include "app/utils/models/ChatMessage.h"
#include "app/utils/views/chat/VoiceIcons.h"
#include "engine/ui/ListView.h"

#include <optional>

struct ChatItem : ChatMessage {
    std::string playerName;
    std::string playerIcon; // the avatar's address
    /// Whether the game itself speaks, through its judge.
    bool npc = false;
};

/// The chat below a table: a row for each message, with the sender's face and name in front.
class ChatView : public ListView {
public:
    struct Style {
        Color name{31, 127, 232};
        Color text{61, 42, 120};
        Color judgeName{161, 159, 172};
        Color judgeText{161, 159, 172};
        float rowHeight = 40;
        float nameAt = 55;
        /// The colour of a line below each row, if there is one.
        std::optional<Color> line = {};
    };

    ChatView(float width, float height) : ChatView(width, height, Style()) {}
    ChatView(float width, float height, Style style);

    void addChatItem(const ChatItem& item);
    /// Removes all messages, and aligns new ones for the present language.
    void resetView();
    void setSize(Size size) override;

protected:
    virtual std::unique_ptr<Node> getChatHeadIcon(const ChatItem& item) const;

private:
    void hideCutRows();
    void fillRow(Node& row, const ChatItem& item);
    Node* addBody(Node& row, const ChatItem& item, float room);
    Node* addVoice(Node& row, const ChatItem& item);

    Style style_;
    std::vector<ChatItem> items_; // the message of each row; the rows begin at child 1, since child 0 is empty space
    bool isRightAlignment_ = false;
    VoiceIcons icons_{"draw_message_voice_"};
};
