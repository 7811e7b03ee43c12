#pragma once

#include "app/product/spy/model/RoomMessages.h"

/// The messages that only players of the spy game send to the server, as in `room->ask(spy::AskVote{playerId})`.
/// Further ones are in PartyMessages.h.
namespace spy {

struct AskVote {
    static constexpr int command = 5;
    static constexpr int answers[] = {Votes::command};
    long long playerId = 0;

    auto entries() { return std::tie(playerId); }
};

struct AskSay {
    static constexpr int command = 7;
    enum Kind {
        Word = 1, // describes the player's word, or guesses the civilians'; empty if a spy does not guess
        Chat = 2,
    };
    std::string text;
    int kind = Chat;

    auto entries() { return std::tie(text, kind); }
};

/// Says something to the others. This belongs to no turn, so it can follow the login after a lost connection.
struct AskChat : AskSay {
    static constexpr auto afterLoss = RoomLine::Keep;
};

using AskToWatch = PlainMessage<11>;

using AskEndOfSpeech = PlainMessage<15>;

/// Asks for words in this language from now on.
struct AskLanguage {
    static constexpr int command = 17;
    static constexpr auto afterLoss = RoomLine::Keep;
    std::string language;

    auto entries() { return std::tie(language); }
};

} // namespace spy
