#pragma once

#include "app/utils/models/ChatMessage.h"
#include "app/utils/views/chat/VoiceIcons.h"
#include "engine/ui/ListView.h"

#include <optional>

/// A message as the scene that shows it completes it.
struct ChatItem : ChatMessage {
    std::string playerName;
    std::string playerIcon; // an address
    /// The game itself speaks, through its judge.
    bool npc = false;
};

/// The chat below a table: a row for each message, with the sender's face and name in front. Once it is nearly full it
/// follows the newest one. In Arabic the rows begin on the right.
class ChatView : public ListView {
public:
    /// What differs between the games.
    struct Style {
        Color name{31, 127, 232};
        Color text{61, 42, 120};
        Color judgeName{161, 159, 172};
        Color judgeText{161, 159, 172};
        float rowHeight = 40;
        /// From the row's edge to the name. The face stands between them.
        float nameAt = 55;
        /// Below each row, as in an exercise book.
        std::optional<Color> line = {};
    };

    ChatView(float width, float height) : ChatView(width, height, Style()) {}
    ChatView(float width, float height, Style style);

    void addChatItem(const ChatItem& item);
    /// Empties it, and takes up a new language.
    void resetView();
    void setSize(Size size) override;

protected:
    /// The face in front of a name.
    virtual std::unique_ptr<Node> getChatHeadIcon(const ChatItem& item) const;

private:
    void hideCutRows();
    /// Goes by the view's width.
    void fillRow(Node& row, const ChatItem& item);
    Node* addBody(Node& row, const ChatItem& item, float room);
    Node* addVoice(Node& row, const ChatItem& item);

    Style style_;
    std::vector<ChatItem> items_; // of the rows, below the air on top
    bool isRightAlignment_ = false;
    VoiceIcons icons_{"draw_message_voice_"};
};
