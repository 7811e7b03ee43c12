#pragma once

/// A socket on this machine that waits for connections, at a free port or at the one given.
class Listener {
public:
    explicit Listener(int port = 0, bool ipv6 = false);
    ~Listener();
    Listener(const Listener&) = delete;

    int port() const { return port_; }
    int socket() const { return socket_; }
    /// Whether a client waits, so that accept() returns at once.
    bool hasClient() const;
    /// Returns the socket of the next connection, which the caller closes.
    int accept() const;

private:
    int socket_ = -1;
    int port_ = 0;
};
