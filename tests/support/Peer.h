#pragma once

#include "server/net/Listener.h"
#include "tests/support/Eventually.h"

#include <gtest/gtest.h>

#include <linux/sockios.h>
#include <string>
#include <sys/ioctl.h>
#include <sys/socket.h>
#include <unistd.h>
#include <utility>

/// The server's end of a connection with the client.
class Peer {
public:
    explicit Peer(const Listener& listener) : socket_(listener.accept()) {}
    ~Peer() { close(); }
    Peer(const Peer&) = delete;

    void write(const std::string& bytes)
    {
        EXPECT_EQ(::send(socket_, bytes.data(), bytes.size(), 0), ssize_t(bytes.size()));
    }
    /// Waits until all that was written has arrived at the client, which may not have read it yet.
    void flush()
    {
        EXPECT_TRUE(eventually([&] {
            int left = 0;
            return ioctl(socket_, SIOCOUTQ, &left) == 0 && left == 0;
        }));
    }
    std::string read()
    {
        std::string bytes;
        char piece[4096];
        for (ssize_t count; (count = recv(socket_, piece, sizeof piece, MSG_DONTWAIT)) > 0;)
            bytes.append(piece, size_t(count));
        return bytes;
    }
    void close() { ::close(std::exchange(socket_, -1)); }
    /// Breaks the connection off. The client sees an error, unlike after close().
    void reset()
    {
        linger atOnce{1, 0};
        setsockopt(socket_, SOL_SOCKET, SO_LINGER, &atOnce, sizeof atOnce);
        close();
    }

private:
    int socket_;
};
