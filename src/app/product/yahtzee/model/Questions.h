#pragma once

#include "app/utils/models/SharedQuestions.h"

/// What the players ask of the server. What happens in the room it tells in the messages of RoomMessages.h.
namespace yahtzee {

/// With the dice that are not held. Once the free rolls are used, it costs diamonds.
using AskRoll = PlainMessage<3>;
/// Holds a die, or lets go of it.
struct AskHold {
    static constexpr int command = 5;
    int die = 0; // from 0

    auto entries() { return std::tie(die); }
};
struct AskScore {
    static constexpr int command = 7;
    int category = 0;

    auto entries() { return std::tie(category); }
};
using AskAutoPlay = AutoPlayQuestion<13>;
/// Who has made a friends' room begins its match.
using AskStart = PlainMessage<26>;
using AskGift = GiftQuestion<35>;
struct AskLeave : PlainMessage<41> {
    static constexpr auto haste = RoomLine::AtOnce;
    static constexpr auto afterLoss = RoomLine::Keep;
};
/// No longer wants an opponent.
struct AskSearchEnd : PlainMessage<43> {
    static constexpr auto haste = RoomLine::AtOnce;
};

} // namespace yahtzee
