#pragma once

#include <cstdint>

/// Chance. Different in every run until somebody sets the seed; the same seed gives the same numbers.
class Random {
public:
    static void seed(uint32_t seed);
    /// Each whole number from `first` to `last`, both included, is equally likely.
    static int whole(int first, int last);
    /// From `low` up to, not including, `high`.
    static float real(float low = 0, float high = 1);
};
