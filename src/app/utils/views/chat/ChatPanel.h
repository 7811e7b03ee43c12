#pragma once

#include "app/Platform.h"
#include "app/utils/views/chat/ChatSheet.h"
#include "app/utils/views/chat/ChatViewBase.h"

#include <functional>
#include <optional>

class TextField;

/// What the player can say in a match, above the button that opened the panel. One thing said closes it.
///
/// The layout decides what there is: who gossips ("gossips"), what has been said ("list"), a line to write ("edix_bg"
/// with "btn_send_bg" and "ttf_nums"), faces ("Image_1" and so on) and phrases ("item_1" and so on). With a "foot" it
/// is a ChatSheet: there "btn_emoji" leads from some phrases ("quick_1" and so on) to all of them, "btn_write" back,
/// and "btn_close" out.
class ChatPanel : public ChatViewBase {
public:
    ChatPanel(const Node& button, std::string layout, std::function<void()> onClosed);

    /// Who is writing is not interrupted: then it goes with his next tap beside it.
    bool isPastime() const override;

protected:
    void onEnter() override;
    void onExit() override;
    void onLines(float height, bool hasNew) override;

private:
    void addGossips();
    void setUpField();
    void setUpSheet(Node& foot);
    void setUpItems(const std::string& name, Platform::MessageType type);
    void setTexts();
    void onEdited();
    void glow(bool glows);
    void send(Platform::MessageType type, const std::string& content);

    const Node& button_;
    const std::string layout_;
    const std::function<void()> onClosed_;
    TextField* field_ = nullptr;
    std::optional<ChatSheet> sheet_;
};
