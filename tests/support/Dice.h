#pragma once

#include "engine/base/Random.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <random>
#include <string>

/// Makes the dice fall differently in each run of a test. A test that fails prints `MATCH_SEED=...`: with this variable
/// set, the dice fall the same way again.
class Dice {
public:
    Dice() { Random::seed(seed_); }

private:
    static unsigned chooseSeed()
    {
        const char* given = getenv("MATCH_SEED");
        return given ? unsigned(strtoul(given, nullptr, 10)) : std::random_device()();
    }

    const unsigned seed_ = chooseSeed();
    const testing::ScopedTrace trace_{__FILE__, __LINE__, "MATCH_SEED=" + std::to_string(seed_)};
};
