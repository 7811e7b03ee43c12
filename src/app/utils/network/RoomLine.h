#pragma once

#include "app/utils/network/TcpFrame.h"

#include <functional>
#include <optional>
#include <set>
#include <string>

/// A room's connection to its game server: `room->line`. How messages travel differs between games; rooms, their
/// entries and their scenes know only this.
///
/// A lost connection comes back by itself, to the same server, and the player logs in to the room again.
class RoomLine {
public:
    virtual ~RoomLine() = default;

    /// Takes each message that arrives: the room.
    void onMessage(std::function<void(int command, const json& data)> hear) { hear_ = std::move(hear); }
    /// `logIn` runs each time that the connection stands. What it sends is the login, and goes before all else.
    void onConnected(std::function<void()> logIn) { logIn_ = std::move(logIn); }
    /// The player has said something else than his login.
    void onTakingPart(std::function<void()> callback) { takePart_ = std::move(callback); }

    virtual void connect(const std::string& host, int port) = 0;
    virtual bool isConnected() const = 0;
    /// The server has answered on this connection. One that only takes it may never let him in.
    virtual bool isOpen() const { return isConnected(); }
    /// Seconds that the server has taken to answer, the last time that it was called.
    virtual double lastAnswerTime() const { return 0; }
    /// Nobody watches it: what becomes of it is not told. It does not come back by itself: who has hidden it hears of
    /// its loss, and says when.
    void hide(std::function<void()> onLost) { lose_ = std::move(onLost); }
    bool isHidden() const { return lose_ != nullptr; }

    /// What becomes of a message that has not gone out when the connection is lost, or that comes up before it is back.
    enum AfterLoss {
        Drop, // it belonged to the turn as the player saw it
        Keep, // it is still meant: a gift that has been paid for. It follows the next login
    };
    /// Some lines send what can wait a little together: a login only when it says so.
    enum Haste { Soon, AtOnce, Together };
    /// An empty `data` is `json::array()` or `json::object()`, as the command wants it.
    virtual void send(int command, json data, AfterLoss afterLoss = Drop, Haste haste = Soon) = 0;

    /// Asks whether the server hears, behind all that has been said before. Returns the question's number.
    virtual int beat(Haste haste = Soon) { return 0; }
    /// The room has heard the answer, and all that came before it; or there is another connection since.
    virtual bool isAnswered(int beat) const { return true; }

    /// From now on the room hears nothing but these commands, until a scene is there for the rest.
    virtual void hold(std::set<int> butFor = {TcpFrame::Login}) = 0;
    virtual void release() = 0;

    /// Connects anew to the same server, to get back in step with it. What has arrived but not reached the room is
    /// dropped. False when there is no server to come back to.
    virtual bool reconnect() = 0;
    /// The connection may have gone without a word: with the network, or while the client was away. Asks the server
    /// whether it is still there.
    virtual void check(std::function<void()> isGone) {}
    /// Closes while the client is in the background. reconnect() leads back.
    virtual void pause() = 0;
    /// The end: nobody comes back to this server.
    virtual void close() = 0;

protected:
    std::function<void(int command, const json& data)> hear_;
    std::function<void()> logIn_;
    std::function<void()> takePart_;
    std::function<void()> lose_;
};
