#pragma once

#include "engine/scene/Timer.h"

#include <functional>
#include <vector>

/// The questions that the player has sent to the game server and that are not answered yet.
///
/// An answer closes a question in two steps. Once it has arrived, onSilence() is no longer called. But earlier messages
/// may still be played: the question stays open until the room has taken the answer in.
class OpenQuestions {
public:
    /// Called with the command of a question that has had no answer for kPatience.
    std::function<void(int command)> onSilence;
    static constexpr float kPatience = 8; // seconds

    /// Adds a question. `answers`: the commands of the messages that can answer it; a question without any is not
    /// added. `isLasting`: the question belongs to no turn.
    void add(int command, std::vector<int> answers, bool isLasting);
    /// Notes that a message has arrived. Returns the number of the oldest question that it answers, or 0.
    int hear(int message);
    void close(int number);
    void forgetTurn();
    void clear();

    bool has(int command) const;
    bool empty() const { return questions_.empty(); }

private:
    struct Question {
        int number;
        int command;
        bool isLasting;
        double end;               // when the patience ends, by the stage's clock
        std::vector<int> answers; // empty once an answer has arrived
    };
    template <class Condition> void removeIf(Condition condition);
    void wait();

    std::vector<Question> questions_;
    int count_ = 0;
    OwnTimer patience_;
};
