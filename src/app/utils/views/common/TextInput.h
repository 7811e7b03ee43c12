#pragma once

#include "app/utils/views/common/PopUpBase.h"

#include <string>

class TextField;

/// Asks the player for a line of text, where no host app can ask. What the text is about stays bright.
class TextInput : public PopUpBase {
public:
    using Callback = std::function<void(const std::string& text)>;

    /// The field begins with `text`. `unsent` gets what the player has written if the panel closes without an answer.
    static void show(const std::string& title, const std::string& text, Callback callback, Callback unsent = nullptr);
    static void hide();
    TextInput(std::string title, std::string text, Callback callback, Callback unsent)
        : title_(std::move(title)), text_(std::move(text)), callback_(std::move(callback)), unsent_(std::move(unsent))
    {
    }

protected:
    void onEnter() override;

private:
    void send(TextField& field);

    const std::string title_;
    const std::string text_;
    const Callback callback_;
    Callback unsent_;
};
