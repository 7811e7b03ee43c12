#pragma once

#include <deque>
#include <string>

/// A log over the running scene, for looking at a device's traffic. It records only while it is switched on.
class ScreenLog {
public:
    static inline bool isOn = false;
    /// The last lines, the oldest first.
    static inline std::deque<std::string> lines;
    /// Adds a line, and shows the log with the newest line at the top. False while the log is off.
    static bool add(const std::string& line);
};
