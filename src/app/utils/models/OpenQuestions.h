#pragma once

#include "engine/scene/Timer.h"

#include <functional>
#include <vector>

/// What a player has asked of the server and has no answer to.
///
/// An answer ends that in two steps. Once it has arrived, nobody has to fear any more that it never comes. But what
/// came before it may still be played: the question stays open until the room has taken the answer in.
class OpenQuestions {
public:
    /// One of them has waited for so long.
    std::function<void(int command)> onSilence;
    static constexpr float kPatience = 8; // seconds

    /// `answers`: the commands of the messages that can be one. Without any, nobody waits. `isLasting`: it belongs to
    /// no turn.
    void add(int command, std::vector<int> answers, bool isLasting);
    /// A message has arrived. Returns the number of the question that it answers, the oldest one, or 0.
    int hear(int message);
    /// Its answer has been taken in.
    void close(int number);
    /// What belonged to a turn.
    void forgetTurn();
    void clear();

    bool has(int command) const;
    bool empty() const { return questions_.empty(); }

private:
    struct Question {
        int number;
        int command;
        bool isLasting;
        double end;               // of the patience, by the time of the stage
        std::vector<int> answers; // none once one has arrived
    };
    template <class Condition> void removeIf(Condition condition);
    void wait();

    std::vector<Question> questions_; // the oldest first
    int count_ = 0;
    OwnTimer patience_;
};
