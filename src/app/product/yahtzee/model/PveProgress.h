#pragma once

#include <map>

/// How far the player is in a chapter of the dice game's campaign.
struct PveProgress {
    /// The realm to play next; 0 when the chapter is cleared.
    int currentId = 0;
    /// Server time until which the next one is locked.
    long long lockedTime = 0;
};

/// By chapter.
using MyPveInfo = std::map<int, PveProgress>;
