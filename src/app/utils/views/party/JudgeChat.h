#pragma once

#include "app/utils/views/chat/ChatView.h"

#include <functional>

/// The chat of a party game, in which a judge speaks, too. In a new language he says all of his once more, and what the
/// players have said is gone.
///
///     chat->judge([name] { return fillFormat(GuessConfigHelp::getTip("GUESS_WELCOME"), name); });
class JudgeChat : public ChatView {
public:
    /// What he says, in the language of the moment. "" is nothing.
    using Words = std::function<std::string()>;

    /// `judge` is the key of his name.
    JudgeChat(Size size, std::string judge, Style style = {});

    void judge(Words words);
    /// Somebody in the room. Who has left has neither name nor face.
    void say(const ChatMessage& message);
    /// Also forgets what the judge has said, but for what nobody can have read yet.
    void clear();

protected:
    void onEnter() override;

private:
    void show(const Words& words);
    void repeat();

    const std::string judge_;
    struct Line {
        Words words;
        double saidAt; // by the time of the stage
    };
    std::vector<Line> said_;
};
