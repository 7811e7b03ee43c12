#pragma once

#include <map>

/// How far the player is in a realm of the dice game's campaign.
struct PveProgress {
    /// The stage to play next; 0 when the realm is cleared.
    int currentId = 0;
    /// The server time until which the next stage is locked.
    long long lockedTime = 0;
};

/// Key: a realm's id.
using MyPveInfo = std::map<int, PveProgress>;
