#pragma once

#include "app/utils/views/chat/ChatView.h"

#include <functional>

/// The chat of a party game, in which a judge speaks, too. When the language changes, the judge's lines are shown again
/// in the new one, and the players' messages are removed.
///
///     chat->judge([name] { return fillFormat(GuessConfigHelp::getTip("GUESS_WELCOME"), name); });
class JudgeChat : public ChatView {
public:
    /// Returns what the judge says, in the present language; "" for nothing.
    using Words = std::function<std::string()>;

    /// `judge` is the key of the judge's name.
    JudgeChat(Size size, std::string judge, Style style = {});

    void judge(Words words);
    void say(const ChatMessage& message);
    /// Empties the chat, but for the judge's last lines, which nobody can have read yet.
    void clear();

protected:
    void onEnter() override;

private:
    void show(const Words& words);
    void repeat();

    const std::string judge_;
    struct Line {
        Words words;
        double saidAt; // in Stage::time()
    };
    std::vector<Line> said_;
};
