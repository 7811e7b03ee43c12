#pragma once

#include <map>

/// How far the player is in a chapter of the dice game's campaign.
struct PveProgress {
    /// The realm to play next; 0 when the chapter is cleared.
    int currentId = 0;
    /// The server time until which that realm is locked.
    long long lockedTime = 0;
};

/// The player's progress by chapter.
using MyPveInfo = std::map<int, PveProgress>;
