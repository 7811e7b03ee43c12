#pragma once

#include <deque>
#include <string>

/// A log over the running scene, for looking at a device's traffic. It records only while it is switched on.
class ScreenLog {
public:
    static inline bool isOn = false;
    /// The last lines, the oldest first.
    static inline std::deque<std::string> lines;
    /// Adds a line. The log shows the newest one at the top. Returns false while it is switched off.
    static bool add(const std::string& line);
};
