#pragma once

#include <tuple>

/// What somebody in a room has given somebody else. Games name it so in their messages, too.
struct GivenGift {
    long long sender = 0;
    long long receiver = 0;
    int giftId = 0;
    int count = 0;

    auto entries() { return std::tie(sender, receiver, giftId, count); }
};
