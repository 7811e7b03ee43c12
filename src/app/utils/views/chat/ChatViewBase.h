#pragma once

#include "app/utils/models/ChatMessage.h"
#include "app/utils/views/chat/VoiceIcons.h"
#include "engine/scene/Node.h"
#include "packages/mvc/Cover.h"

class ScrollView;

/// Base of the chat panels in matches. The panel brings its layout, its field and its sending; this shows the chat of
/// the room that the player is in.
class ChatViewBase : public Node, public Cover {
public:
    ChatViewBase();

    void onBack() override { remove(); }
    bool isPastime() const override { return true; }
    /// The room's chat is another one now.
    void refreshChat();

protected:
    /// Shows the chat in a list of the panel, the newest message at the bottom, and follows it from then on.
    void showChat(ScrollView& list);
    /// Lines have come: a new one, or older ones above. All that show are this high together.
    virtual void onLines(float, bool) {}

private:
    void addOlder(int count);
    void addNewest();
    /// Nothing when the sender has left the room.
    std::unique_ptr<Node> makeRow(const ChatMessage& message);
    void place(std::unique_ptr<Node> row, float bottom);

    Ref<ScrollView> list_view;
    float list_height_ = 0;
    /// How many messages, from the oldest on, have not been shown yet. Old rows are made over many frames.
    size_t older_ = 0;
    Timer filling_;
    VoiceIcons icons_{"draw_message_voice_"};
};
