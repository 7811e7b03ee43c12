#pragma once

#include "engine/platform/Headless.h"

/// One for all tests, since it takes a while to start, and since pictures that one screen has taken in do not show on
/// another. It is never closed: a driver that has been unloaded looks like a leak.
inline Headless& screen()
{
    static Headless& screen = *new Headless;
    return screen;
}
