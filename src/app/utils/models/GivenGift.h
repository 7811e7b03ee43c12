#pragma once

#include <tuple>

/// A gift from somebody in a room to somebody else. The games' messages about gifts begin with these entries.
struct GivenGift {
    long long sender = 0;
    long long receiver = 0;
    int giftId = 0;
    int count = 0;

    auto entries() { return std::tie(sender, receiver, giftId, count); }
};
