#pragma once

#include "app/product/guess/model/RoomMessages.h"

#include <optional>

namespace guess {

class GameUser;

enum class Guessers { None, Some, All };
Guessers guessersOf(int right, int all);

/// What has ended while the player was away. The server does not say so: the client compares the room before and after.
struct Absence {
    bool hasGameEnded = false;
    bool hasMissedChoice = false;
    /// How many points the turn that has ended has brought the player. Empty unless another turn of the same game has
    /// begun.
    std::optional<int> points;
    /// How many have guessed the player's own picture. Empty unless the player drew in the turn that has ended.
    std::optional<Guessers> guessers;
};
Absence absenceUntil(const RoomInfo& now, const GameUser& known);

} // namespace guess
