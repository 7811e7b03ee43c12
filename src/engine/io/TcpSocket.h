#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// One TCP connection that never keeps anybody waiting and calls nobody back. Its owner asks, as often as it likes:
/// first connect() until the connection stands, then receive().
class TcpSocket {
public:
    /// Which addresses of the host may be used. IPv6 also reaches a host written as an IPv4 address.
    enum class Family { Any, IPv4, IPv6 };
    enum class State { Connecting, Connected, Failed };

    /// The host is a name or an address.
    TcpSocket(std::string host, int port, Family family = Family::Any);
    /// A connection that stands already, since a listener has accepted it.
    explicit TcpSocket(int socket);
    ~TcpSocket();
    TcpSocket(const TcpSocket&) = delete;
    TcpSocket& operator=(const TcpSocket&) = delete;

    /// Begins to connect, or looks how far that has come. After a failure, and once a connection has ended, the next
    /// call begins anew: how long to go on is up to the owner.
    State connect();

    /// What has arrived, "" when that is nothing. Without a value the connection is gone, and all that came before has
    /// been read. A line that has gone dead without a word counts as gone after some ten seconds.
    std::optional<std::string> receive();

    /// The bytes go out whole and in order. What the system does not take at once waits and goes out with the next
    /// calls of send() and receive(). False without a connection.
    bool send(std::string_view bytes);
    /// How many bytes wait.
    size_t waiting() const { return waiting_.size(); }

    /// Ends the connection for both sides, which receive() then reports.
    void shutdown();
    /// Forgets the connection, or the attempt at one.
    void close();
    /// The same, and what a dead line still holds never arrives: it is said anew over the next one, if it is still
    /// meant.
    void abandon();

private:
    struct Lookup;

    void sendWaiting();

    std::string host_;
    int port_ = 0;
    Family family_ = Family::Any;
    std::unique_ptr<Lookup> lookup_;
    std::vector<int> attempts_;
    int socket_ = -1;
    std::string waiting_;
};
