#pragma once

#include <ctime>

/// The clocks of the machine, in seconds with fractions. What happens on stage counts by Stage::time() instead.
class Clock {
public:
    /// Since some moment in the past. Never jumps, and goes on while the device sleeps: for measuring how long
    /// something takes.
    static double monotonic();
    /// Since 1970. The player may set it.
    static double wall();

    /// The date and the time of day, where the player is, of a moment of the wall clock.
    static std::tm local(double wall);

    /// For who plays hours in minutes: both clocks show this time of the wall clock until they are set anew. 0 lets
    /// them run again.
    static void set(double wall);
};
