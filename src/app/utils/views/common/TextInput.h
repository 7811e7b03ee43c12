#pragma once

#include "app/utils/views/common/PopUpBase.h"

#include <string>

class TextField;

/// Asks the player for a line of text, where no host app does so. A touch beside it closes it without an answer, and
/// still does what it was meant for.
class TextInput : public PopUpBaseMask {
public:
    using Callback = std::function<void(const std::string& text)>;

    /// He begins with `text`. `unsent` hears what he has written when it closes without an answer.
    static void show(const std::string& title, const std::string& text, Callback callback, Callback unsent = nullptr);
    /// Nobody waits for an answer any more.
    static void hide();
    TextInput(std::string title, std::string text, Callback callback, Callback unsent)
        : PopUpBaseMask(0.25f),
          title_(std::move(title)),
          text_(std::move(text)),
          callback_(std::move(callback)),
          unsent_(std::move(unsent))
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
