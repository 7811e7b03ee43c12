#pragma once

#include "app/utils/network/TcpFrame.h"

#include <string>

/// The messages of the game servers as lines for people. The session that a login carries never gets into them.
class TrafficLog {
public:
    /// The data as JSON.
    static std::string textOf(const TcpFrame& frame);
    /// Adds `begin`, the command, "]->" and the data to the log on the screen, unless it is off or this is a heartbeat.
    static void add(const char* begin, const TcpFrame& frame);
};
