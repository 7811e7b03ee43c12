#pragma once

#include <sys/socket.h>

/// Where sockets meet. That is the network, unless client and server run in one process and can do without: then what
/// has been sent has arrived, whatever else the machine does, and a run repeats itself.
struct Wire {
    static inline bool isLocal = false;

    struct Address {
        sockaddr value{};
        socklen_t size = 0;
    };
    /// A new socket, or -1. Programs that are started from here do not get it.
    static int open(int family);
    /// Of a port within this process.
    static Address at(int port);
};
