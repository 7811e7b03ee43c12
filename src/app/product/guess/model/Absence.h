#pragma once

#include "app/product/guess/model/RoomMessages.h"

#include <optional>

namespace guess {

class GameUser;

/// How many have guessed a picture.
enum class Guessers { None, Some, All };
Guessers guessersOf(int right, int all);

/// What has ended while the player was away. The server does not say it: it shows in how the room stands now.
struct Absence {
    bool hasGameEnded = false;
    /// He was to choose a word, and has not.
    bool hasMissedChoice = false;
    /// That the end of a turn has brought him, when the game goes on.
    std::optional<int> points;
    /// Of his picture, if he has drawn in that turn.
    std::optional<Guessers> guessers;
};
/// `known` is the room as he has left it.
Absence absenceUntil(const RoomInfo& now, const GameUser& known);

} // namespace guess
