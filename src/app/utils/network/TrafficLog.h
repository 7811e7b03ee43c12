#pragma once

#include "app/utils/network/TcpFrame.h"

#include <string>

/// The messages to and from game servers as text, for the logs. The session that a login carries is left out.
class TrafficLog {
public:
    /// The data as JSON.
    static std::string textOf(const TcpFrame& frame);
    /// Adds `begin`, the command, "]->" and the data to the log on the screen.
    static void add(const char* begin, const TcpFrame& frame);
};
