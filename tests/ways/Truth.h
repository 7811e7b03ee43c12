#pragma once

#include "tests/robot/World.h"

#include <string>

namespace ways {

/// Checks that the player is either out of the match or in it, whatever has happened. Out: the server keeps no seat for
/// them, and they have paid nothing against their will. In: they see the table where they sit, or that they wait for
/// it, and their line is open.
class Truth {
public:
    Truth(const robot::World& world, const server::Account& player) : world_(world), player_(player), gold_(player.gold)
    {
    }

    /// Returns what is wrong, or an empty text. `givenUp`: the gold that the player has agreed to lose.
    std::string fault(long long givenUp = 0) const;
    /// Whether the player sees this table, or that they wait for it, and their line is open.
    bool sees(const server::Table& table) const;

private:
    bool seesWait() const;

    const robot::World& world_;
    const server::Account& player_;
    const long long gold_;
};

} // namespace ways
