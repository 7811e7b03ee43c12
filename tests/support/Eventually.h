#pragma once

#include "engine/base/Clock.h"

#include <chrono>
#include <thread>

/// Checks the condition until it holds, for up to `seconds` of real time.
template <class Condition> bool eventually(Condition condition, double seconds = 20)
{
    for (double end = Clock::monotonic() + seconds; Clock::monotonic() < end;) {
        if (condition())
            return true;
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return condition();
}
