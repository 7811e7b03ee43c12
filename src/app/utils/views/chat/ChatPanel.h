#pragma once

#include "app/Platform.h"
#include "app/utils/views/chat/ChatViewBase.h"

#include <functional>

class TextField;

/// What the player can say in a match, above the button that opened the panel. One thing said closes it.
///
/// The layout decides what there is: who gossips ("gossips"), what has been said ("list"), a line to write ("edix_bg"
/// with "btn_send_bg" and "ttf_nums"), faces ("Image_1" and so on) and phrases ("item_1" and so on). They may lie on
/// two pages, "bg_chat" and behind "btn_emoji" the "shop_bg"; then "btn_close" leads out.
class ChatPanel : public ChatViewBase {
public:
    ChatPanel(const Node& button, std::string layout, std::function<void()> onClosed);

    /// Who is writing is not interrupted: then it goes with his next tap beside it.
    bool isPastime() const override;

protected:
    void onEnter() override;
    void onExit() override;

private:
    void addGossips();
    void setUpField();
    void setUpPages();
    void setUpItems(const std::string& name, Platform::MessageType type);
    void setTexts();
    void onEdited();
    void glow(bool glows);
    void send(Platform::MessageType type, const std::string& content);

    const Node& button_;
    const std::string layout_;
    const std::function<void()> onClosed_;
    TextField* field_ = nullptr;
};
