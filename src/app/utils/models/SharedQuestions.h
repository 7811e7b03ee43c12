#pragma once

#include "app/utils/network/Entries.h"
#include "app/utils/network/RoomLine.h"

/// Questions that several games share. Each game has a command of its own for them:
///
///     using AskGift = GiftQuestion<35>;

/// Gives a gift that has been paid for.
template <int Command> struct GiftQuestion {
    static constexpr int command = Command;
    static constexpr auto afterLoss = RoomLine::Keep;
    static constexpr auto haste = RoomLine::AtOnce;
    long long receiver = 0;
    int giftId = 0;
    int count = 0;

    auto entries() { return std::tie(receiver, giftId, count); }
};

/// Asks the server to play in the player's place or, with a false `status`, to stop that.
template <int Command> struct AutoPlayQuestion {
    static constexpr int command = Command;
    static constexpr auto afterLoss = RoomLine::Keep;
    static constexpr auto haste = RoomLine::AtOnce;
    bool status = false;

    auto entries() { return std::tie(status); }
};
