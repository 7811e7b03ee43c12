#pragma once

#include <sys/socket.h>

/// How sockets reach each other: over the network or, with `isLocal`, within this process, for tests that run client
/// and server together. Within the process, all that is sent arrives at once, so that each run takes the same course.
struct Wire {
    static inline bool isLocal = false;

    struct Address {
        sockaddr value{};
        socklen_t size = 0;
    };
    static int open(int family);
    /// The address that stands for a port within this process.
    static Address at(int port);
};
