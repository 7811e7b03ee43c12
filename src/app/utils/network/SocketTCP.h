#pragma once

#include "app/utils/network/MessageSocket.h"

/// The connection of the dice game and of draw-and-guess, whose room model keeps one. Each message that arrives reaches
/// the room at once. A lost connection comes back by itself; to come back sooner, a game closes this one and makes
/// another to the same server.
class SocketTCP {
public:
    SocketTCP();
    ~SocketTCP();

    /// The server of the last connect().
    std::string _host;
    int _port = 0;

    void connect(const std::string& host, int port);
    /// Runs each time that the connection stands: the place for the room login.
    void setConnect(std::function<void()> callback) { setConnect_ = std::move(callback); }
    bool connected() const { return sock_.isConnected(); }

    /// Sends at once. Without a connection the message is dropped.
    void send(int command, const json& data);
    /// Sends together with what else comes up within 0.2 s. Without a connection it waits for the next one.
    void sendData(int command, json data);
    void socketClose();

private:
    void onConnected();
    void sendCache();

    MessageSocket sock_;
    std::function<void()> setConnect_;
    Timer scheduler_;
};
