#pragma once

#include "app/GameEntryArgs.h"

#include <functional>
#include <string>

namespace yahtzee {

/// A ranked match whose opponent is still being looked for, in the hall: `own` of GameEntryArgs.
struct SearchEntry {
    /// The room is gone; another one may do.
    std::function<void()> joinAgain;
    std::function<void()> onCancelled;
};

/// The way into a match: see RoomEntry.
void enterRoom(const GameEntryArgs& args);
/// Why the server does not let a player in; "" for a status that nobody is told of.
std::string getLoginTip(int status);

} // namespace yahtzee
