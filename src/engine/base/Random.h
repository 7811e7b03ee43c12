#pragma once

#include <cstdint>
#include <iterator>

/// Random numbers. They differ from run to run, unless seed() is called.
class Random {
public:
    static void seed(uint32_t seed);
    /// A whole number from `first` to `last`, both included.
    static int whole(int first, int last);
    /// A number from `low` to `high`; by default from 0 to just below 1.
    static float real(float low = 0, float high = 1);
    static bool onceIn(int times) { return whole(1, times) == 1; }
    /// A random element. The list must not be empty.
    template <class List> static auto& oneOf(List& list)
    {
        return *std::next(std::begin(list), whole(0, int(std::size(list)) - 1));
    }
};
