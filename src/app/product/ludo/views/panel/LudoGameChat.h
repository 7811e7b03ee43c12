#pragma once

#include "app/utils/views/chat/ChatViewBase.h"

#include <functional>

class TextField;

namespace ludo {

/// The chat of the match, above its button. It closes when something has been sent.
class LudoGameChat : public ChatViewBase {
public:
    LudoGameChat(const Node& button, std::function<void()> onClosed);

    void changeLanguage();

protected:
    void onEnter() override;
    void onExit() override;

private:
    void setTexts();
    void onEdited();
    void send();

    const Node& button_;
    std::function<void()> onClosed_;
    TextField* field_ = nullptr;
    Node* send_ = nullptr;
};

} // namespace ludo
