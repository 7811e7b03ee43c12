#pragma once

#include "app/utils/views/common/PopUpBase.h"

#include <string>

/// Asks the player for a line of text, where no host app does so. A tap beside it closes it without an answer.
class TextInput : public PopUpBase {
public:
    using Callback = std::function<void(const std::string& text)>;

    static void show(Callback callback);
    /// Nobody waits for an answer any more.
    static void hide();
    explicit TextInput(Callback callback) : PopUpBase(true, {0.25f}), callback_(std::move(callback)) {}

protected:
    void onEnter() override;

private:
    void send(const std::string& text);

    Callback callback_;
};
