#pragma once

#include "app/utils/event/EventObject.h"
#include "engine/io/TcpSocket.h"
#include "engine/scene/Ref.h"
#include "engine/scene/Timer.h"

#include <memory>
#include <string>
#include <string_view>

/// A connection to a game server. What happens to it is raised as events on the socket, whose listeners may close or
/// destroy it.
class SocketBase : public Trackable, public EventObject {
public:
    static constexpr const char* EVENT_CONNECTED = "SOCKET_TCP_CONNECTED";
    static constexpr const char* EVENT_DATA = "SOCKET_TCP_DATA";     // data: the bytes, as they came
    static constexpr const char* EVENT_CLOSE = "SOCKET_TCP_CLOSE";   // raised by every close()
    static constexpr const char* EVENT_CLOSED = "SOCKET_TCP_CLOSED"; // the connection is lost
    static constexpr const char* EVENT_CONNECT_FAILURE = "SOCKET_TCP_CONNECT_FAILURE";

    void connect(const std::string& host, int port);
    bool isConnected() const { return isConnected_; }
    /// Sends bytes. Throws when there is no connection.
    void send(std::string_view bytes);
    void close();
    /// Closes the connection, and treats it as lost: EVENT_CLOSED follows.
    void drop(const std::string& why);

private:
    void connect();
    bool tryToConnect();
    void pollConnection();
    void receive();
    void log(const std::string& what) const;

    std::string host_;
    int port_ = 0;
    std::unique_ptr<TcpSocket> tcp_;
    bool isConnected_ = false;
    int connectPolls_ = 0;
    OwnTimer tickScheduler_;
    OwnTimer connectTimeTickScheduler_;
};
