#pragma once

#include "engine/platform/Headless.h"

/// The one screen for all tests: it takes a while to start, and pictures that one screen has loaded do not show on
/// another. It is never closed, since a driver that has been unloaded looks like a leak.
inline Headless& screen()
{
    static Headless& screen = *new Headless;
    return screen;
}
