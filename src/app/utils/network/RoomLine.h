#pragma once

#include "app/utils/network/TcpFrame.h"

#include <functional>
#include <optional>
#include <set>
#include <string>

/// A room's connection to its game server: `room->line`.
///
/// A lost connection comes back by itself, to the same server, with a new login to the room.
class RoomLine {
public:
    virtual ~RoomLine() = default;

    void onMessage(std::function<void(int command, const json& data)> hear) { hear_ = std::move(hear); }
    /// Sets what logs in after each new connection. What `logIn` sends goes out before all else.
    void onConnected(std::function<void()> logIn) { logIn_ = std::move(logIn); }
    /// Sets what is called whenever a message goes out, even a heartbeat: a player who has come back takes part again
    /// from then on. The login and messages from before it do not count.
    void onTakingPart(std::function<void()> callback) { takePart_ = std::move(callback); }

    virtual void connect(const std::string& host, int port) = 0;
    virtual bool isConnected() const = 0;
    /// Whether the line is open: the server has answered the login. A server that hangs accepts connections, but does
    /// not answer.
    virtual bool isOpen() const { return isConnected(); }
    /// Seconds that the server took to answer the last connection or login; 0 after a loss.
    virtual double lastAnswerTime() const { return 0; }
    /// Seconds since the server's last message. Those in which the program stood still do not count: what has arrived
    /// meanwhile is yet to be read.
    virtual double silence() const { return 0; }
    /// Goes on without a view: the player reads nothing of a loss, and the line no longer comes back by itself.
    /// `onLost` is called instead, and decides when to connect.
    void hide(std::function<void()> onLost) { lose_ = std::move(onLost); }
    bool isHidden() const { return lose_ != nullptr; }

    /// What becomes of a message that cannot go out because the connection is lost.
    enum AfterLoss {
        Drop, // for a message that belongs to the turn as the player sees it now
        Keep, // for a message that can follow the next login, such as a gift that has been paid for
    };
    /// How soon a message goes out. On some lines, a message that is `Soon` or `Together` waits a moment for others to
    /// go out with it. A login waits only if it is `Together`.
    enum Haste { Soon, AtOnce, Together };
    /// Sends a message. One without fields has `json::object()` as its data.
    virtual void send(int command, json data, AfterLoss afterLoss = Drop, Haste haste = Soon) = 0;

    /// Sends a heartbeat after all earlier messages, and returns its number. Its answer says that the server has read
    /// them.
    virtual int beat(Haste haste = Soon) { return 0; }
    /// Whether the answer to a heartbeat has reached the room. Also true after a new connection.
    virtual bool isAnswered(int beat) const { return true; }

    /// Keeps the server's messages from the room, except for these commands and heartbeats, until release(): call
    /// release() once a scene can take in the others.
    virtual void hold(std::set<int> butFor = {TcpFrame::Login}) = 0;
    virtual void release() = 0;

    /// Connects anew to the same server, to get back in step with it. What has arrived but not reached the room is
    /// dropped. False when there is no server to come back to.
    virtual bool reconnect() = 0;
    /// Asks the server whether it is still there, since the connection may have ended unnoticed, with the network or
    /// while the client was away. Does nothing when the line is known to be lost.
    virtual void check(std::function<void()> isGone) {}
    /// Closes the connection until reconnect().
    virtual void pause() = 0;
    /// Closes the connection for good.
    virtual void close() = 0;

protected:
    std::function<void(int command, const json& data)> hear_;
    std::function<void()> logIn_;
    std::function<void()> takePart_;
    std::function<void()> lose_;
};
