#pragma once

#include "app/product/spy/model/RoomMessages.h"

/// What the player asks of the server, besides what PartyMessages.h has: `room->ask(spy::AskVote{playerId})`.
namespace spy {

struct AskVote {
    static constexpr int command = 5;
    static constexpr int answers[] = {Votes::command};
    long long playerId = 0;

    auto entries() { return std::tie(playerId); }
};

/// Only the next stage answers a clue, so nobody waits for that.
struct AskSay {
    static constexpr int command = 7;
    enum Kind {
        Word = 1, // describes the own word, or guesses the other one; a spy who would rather not says nothing
        Chat = 2,
    };
    std::string text;
    int kind = Chat;

    auto entries() { return std::tie(text, kind); }
};

/// From the seat into the audience.
using AskToWatch = PlainMessage<11>;

/// He has said enough.
using AskEndOfSpeech = PlainMessage<15>;

/// From now on, words in this one.
struct AskLanguage {
    static constexpr int command = 17;
    static constexpr auto afterLoss = RoomLine::Keep;
    std::string language;

    auto entries() { return std::tie(language); }
};

} // namespace spy
