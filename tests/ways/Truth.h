#pragma once

#include "tests/robot/World.h"

#include <string>

namespace ways {

/// Whatever has happened, the player is out: the server keeps no seat for him, and he has paid nothing. Or he is in: he
/// sees the table where he sits, and his line stands. There is no third state.
class Truth {
public:
    Truth(const robot::World& world, const server::Account& player) : world_(world), player_(player), gold_(player.gold)
    {
    }

    /// What he has lost, or nothing, but for the stake that he has given up.
    std::string fault(long long givenUp = 0) const;
    /// He is there, or waits for it, and his line stands.
    bool sees(const server::Table& table) const;

private:
    bool seesWait() const;

    const robot::World& world_;
    const server::Account& player_;
    const long long gold_; // before he came
};

} // namespace ways
