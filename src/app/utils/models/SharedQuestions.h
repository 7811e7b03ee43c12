#pragma once

#include "app/utils/network/Entries.h"
#include "app/utils/network/RoomLine.h"

/// What players ask alike in several games, each of which has numbers of its own for it:
///
///     using AskGift = GiftQuestion<35>;

/// Once the gift has been paid for.
template <int Command> struct GiftQuestion {
    static constexpr int command = Command;
    static constexpr auto afterLoss = RoomLine::Keep;
    static constexpr auto haste = RoomLine::AtOnce;
    long long receiver = 0;
    int giftId = 0;
    int count = 0;

    auto entries() { return std::tie(receiver, giftId, count); }
};

/// Whether the server is to play for him. Mostly he is back, and plays himself.
template <int Command> struct AutoPlayQuestion {
    static constexpr int command = Command;
    static constexpr auto afterLoss = RoomLine::Keep;
    static constexpr auto haste = RoomLine::AtOnce;
    bool status = false;

    auto entries() { return std::tie(status); }
};

/// A message that says all by its number.
template <int Command> struct PlainMessage {
    static constexpr int command = Command;

    static PlainMessage read(const json&) { return {}; }
    json write() const { return json::object(); }
};
