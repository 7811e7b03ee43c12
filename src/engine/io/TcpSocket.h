#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// One TCP connection. No call waits, and nobody is called back: the owner calls connect() until the connection is
/// there, and then receive(), as often as it likes.
class TcpSocket {
public:
    /// Which kind of the server's addresses to use. `IPv6` also uses IPv4 addresses when there are no others.
    enum class Family { Any, IPv4, IPv6 };
    enum class State { Connecting, Connected, Failed };

    TcpSocket(std::string host, int port, Family family = Family::Any);
    /// Takes over a connection that a listener has accepted.
    explicit TcpSocket(int socket);
    ~TcpSocket();
    TcpSocket(const TcpSocket&) = delete;
    TcpSocket& operator=(const TcpSocket&) = delete;

    /// Begins to connect, or says how far that has come. After a failure or the end of a connection, the next call
    /// begins anew.
    State connect();

    /// Returns what has arrived, maybe "". Returns nothing when the connection has ended and all that came before has
    /// been read. A connection that connect() has made also ends when the other side gives no sign of life for some
    /// eight seconds.
    std::optional<std::string> receive();

    /// Sends the bytes, whole and in order. What the system does not take at once waits and goes out with the next
    /// calls of send() and receive(). Returns false without a connection.
    bool send(std::string_view bytes);
    /// How many bytes still wait to go out.
    size_t waiting() const { return waiting_.size(); }

    void close();
    /// Closes the connection, and drops what the system has not delivered yet. Otherwise, messages that the owner sends
    /// again over the next connection might arrive twice.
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
