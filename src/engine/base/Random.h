#pragma once

#include <cstdint>
#include <iterator>

/// Chance. Different in every run until somebody sets the seed; the same seed gives the same numbers.
class Random {
public:
    static void seed(uint32_t seed);
    /// Each whole number from `first` to `last`, both included, is equally likely.
    static int whole(int first, int last);
    /// A number from `low` up to, but not including, `high`.
    static float real(float low = 0, float high = 1);
    /// True once in so many times.
    static bool onceIn(int times) { return whole(1, times) == 1; }
    /// A random element. The list must not be empty.
    template <class List> static auto& oneOf(List& list)
    {
        return *std::next(std::begin(list), whole(0, int(std::size(list)) - 1));
    }
};
