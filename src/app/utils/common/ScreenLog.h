#pragma once

#include <deque>
#include <string>

/// A log over the running scene, for looking at a device's traffic.
class ScreenLog {
public:
    static inline bool isOn = false;
    /// The last lines, the oldest first.
    static inline std::deque<std::string> lines;
    /// Adds a line. Returns false while the log is switched off.
    static bool add(const std::string& line);
};
