#pragma once

#include "app/utils/models/ChatMessage.h"
#include "app/utils/views/chat/VoiceIcons.h"
#include "engine/scene/Node.h"
#include "packages/mvc/Cover.h"

class ScrollView;

/// Base of the chat panels in matches. It shows the messages of the player's room. The derived panel has the layout,
/// and sends what the player says.
class ChatViewBase : public Node, public Cover {
public:
    ChatViewBase();

    void onBack() override { remove(); }
    bool isPastime() const override { return true; }
    void refreshChat();

protected:
    /// Shows the messages in a list of the panel, the newest at the bottom, and adds new ones from then on.
    void showChat(ScrollView& list);
    /// Called when rows have been added, with the height of all rows. The flag is true for a new message at the bottom,
    /// and false for older ones on top.
    virtual void onLines(float, bool) {}

private:
    void addOlder(int count);
    void addNewest();
    std::unique_ptr<Node> makeRow(const ChatMessage& message);
    void place(std::unique_ptr<Node> row, float bottom);

    Ref<ScrollView> list_view;
    float list_height_ = 0;
    /// How many messages, from the oldest on, have not been shown yet. Old rows are made over many frames.
    size_t older_ = 0;
    Timer filling_;
    VoiceIcons icons_{"draw_message_voice_"};
};
