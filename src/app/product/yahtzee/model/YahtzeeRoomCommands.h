#pragma once

#include "app/utils/models/GivenGift.h"
#include "app/utils/network/Entries.h"
#include "app/utils/network/RoomLine.h"

/// What the players ask of the server. What happens in the room it tells in the messages of RoomMessages.h.
namespace yahtzee {

/// A question that is all said by its number.
struct PlainQuestion {
    json write() const { return json::object(); }
};

/// With the dice that are not held. Once the free rolls are used, it costs diamonds.
struct AskRoll : PlainQuestion {
    static constexpr int command = 3;
};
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
/// Whether the server is to play for him.
struct AskAutoPlay {
    static constexpr int command = 13;
    static constexpr auto haste = RoomLine::AtOnce;
    bool status = false;

    auto entries() { return std::tie(status); }
};
/// Who has made a friends' room begins its match.
struct AskStart : PlainQuestion {
    static constexpr int command = 26;
};
/// Paid for already.
struct AskGift {
    static constexpr int command = 35;
    static constexpr auto haste = RoomLine::AtOnce;
    static constexpr auto afterLoss = RoomLine::Keep;
    long long receiver = 0;
    int giftId = 0;
    int count = 0;

    auto entries() { return std::tie(receiver, giftId, count); }
};
struct AskLeave : PlainQuestion {
    static constexpr int command = 41;
    static constexpr auto haste = RoomLine::AtOnce;
    static constexpr auto afterLoss = RoomLine::Keep;
};
/// No longer wants an opponent.
struct AskSearchEnd : PlainQuestion {
    static constexpr int command = 43;
    static constexpr auto haste = RoomLine::AtOnce;
};

} // namespace yahtzee
