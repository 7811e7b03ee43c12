#pragma once

#include <ctime>

/// The clocks of the machine, in seconds with fractions. What happens on stage goes by Stage::time() instead.
class Clock {
public:
    /// Seconds since some moment in the past. Never jumps, and goes on while the device sleeps.
    static double monotonic();
    /// Seconds since 1970 by the device's clock, which the player may set.
    static double wall();

    static std::tm local(double wall);

    /// Stops both clocks at this time of wall(), for tests that play hours in minutes. 0 lets them run again.
    static void set(double wall);
};
