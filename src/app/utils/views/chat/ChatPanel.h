#pragma once

#include "app/utils/models/ChatMessage.h"
#include "app/utils/views/chat/ChatSheet.h"
#include "app/utils/views/chat/ChatViewBase.h"
#include "engine/scene/Ref.h"

#include <functional>
#include <optional>

class BaseUser;
class TextField;

/// The panel in which the player chats during a match. It closes once the player has said something.
///
/// The layout decides what is in it: figures that gossip on its edge ("gossips"), the messages so far ("list"), a field
/// to write in ("edix_bg" with "btn_send_bg" and "ttf_nums"), faces ("Image_1" and so on) and phrases ("item_1" and so
/// on). With a "foot" it is a ChatSheet: there "btn_emoji" leads from a few phrases ("quick_1" and so on) to all of
/// them, "btn_write" leads back, and "btn_close" closes the panel.
class ChatPanel : public ChatViewBase {
public:
    ChatPanel(const Node& button, std::string layout, std::function<void()> onClosed);

    /// False while the player is writing. Then only a tap beside the panel closes it, or closePastimesInTime().
    bool isPastime() const override;

protected:
    void onEnter() override;
    void onExit() override;
    void onLines(float height, bool hasNew) override;
    void drawTree(Renderer& renderer, const Affine& parentToScreen, float parentAlpha) override;

private:
    /// How far the panel reaches up from the screen's lower edge, with the figures on the edge of its sheet.
    float height() const;
    void rise();
    void sink() const;
    void addGossips();
    void setUpField();
    void setUpSheet(Node& foot);
    void setUpItems(const std::string& name, ChatMessage::Type type);
    void setTexts();
    void onEdited();
    void glow(bool glows);
    void send(ChatMessage::Type type, const std::string& content);

    const Node& button_;
    const std::string layout_;
    const std::function<void()> onClosed_;
    const Ref<BaseUser> room_; // keeps what the player writes and does not send
    TextField* field_ = nullptr;
    std::optional<ChatSheet> sheet_;
    /// How far below its place the panel is drawn. Touches and the keyboard find it in its place from the start.
    float sunk_ = 0;
};
