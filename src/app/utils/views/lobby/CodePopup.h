#pragma once

#include "app/utils/views/lobby/LobbyPopup.h"

class TextField;

/// Asks for the number of a friend's table or team. It stays until its owner removes it, or the player gives up.
class CodePopup : public LobbyPopup {
public:
    /// The code is 0 when the player has typed nothing.
    using Callback = std::function<void(long long code)>;
    CodePopup(std::string title, Callback onCode) : title_(std::move(title)), onCode_(std::move(onCode)) {}

protected:
    void onEnter() override;

private:
    void addField();

    const std::string title_;
    const Callback onCode_;
    TextField* field_ = nullptr;
};
