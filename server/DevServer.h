#pragma once

#include "server/UpdateFiles.h"
#include "server/lobby/HostApp.h"
#include "server/lobby/Lobby.h"
#include "server/net/GameLine.h"
#include "server/net/HttpRequest.h"
#include "server/net/Line.h"
#include "server/net/Listener.h"
#include "server/net/Trouble.h"

#include <functional>
#include <list>
#include <memory>
#include <string>

namespace server {

/// The server for development and tests, on this machine: answers the client's requests, leads its matches, and hands
/// out avatars and updates. All of it lives in memory and happens within advance(), so that a test can run it beside
/// the client, at any speed.
class DevServer {
public:
    /// Port 0 chooses any free port.
    explicit DevServer(int port = 0);

    /// Answers what has come in and lets the tables play on. It never blocks: call it many times a second.
    void advance(double seconds);

    int port() const { return port_; }
    /// The address for the client's settings, which want a slash at its end.
    std::string url() const { return "http://127.0.0.1:" + std::to_string(port_) + "/"; }

    Lobby lobby;
    HostApp host{lobby};
    Trouble trouble;

    /// Cuts all lines and refuses new ones, until start() opens the same ports again.
    void stop();
    void start();

    /// Called with the `parameter` of each request of the client, before it is answered.
    std::function<void(const nlohmann::json& parameter)> whenAsked;

    UpdateFiles update;

private:
    void acceptLines();
    void answerWeb(Line& line);
    std::string answerTo(const HttpRequest& request);
    std::string answerClient(const HttpRequest& request);
    std::optional<std::string> find(const HttpRequest& request);

    int port_;
    int gamePort_;
    std::unique_ptr<Listener> web_;
    std::unique_ptr<Listener> game_;
    std::list<Line> webLines_;
    std::list<std::shared_ptr<GameLine>> gameLines_;
};

} // namespace server
