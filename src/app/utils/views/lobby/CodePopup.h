#pragma once

#include "app/utils/views/lobby/LobbyPopup.h"

class TextField;

/// Asks for the number of a friend's table or team. The popup stays until the view that opened it removes it, or the
/// player closes it.
class CodePopup : public LobbyPopup {
public:
    /// Called with the code as the player has typed it, which may be "".
    using Callback = std::function<void(const std::string& code)>;
    CodePopup(std::string title, Callback onCode) : title_(std::move(title)), onCode_(std::move(onCode)) {}

protected:
    void onEnter() override;

private:
    void addField();

    const LobbyStyle::Code& style_ = LobbyStyle::current().code;
    const std::string title_;
    const Callback onCode_;
    TextField* field_ = nullptr;
};
