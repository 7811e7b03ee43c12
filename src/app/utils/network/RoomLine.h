#pragma once

#include "engine/io/Json.h"

#include <functional>
#include <string>

/// A room's connection to its game server: `room->line`. How messages travel differs between games; rooms, their
/// entries and their scenes know only this.
///
/// A lost connection comes back by itself, to the same server, and the player logs in to the room again.
class RoomLine {
public:
    virtual ~RoomLine() = default;

    /// `logIn` runs each time that the connection stands: the place for the room login, which goes before all else.
    virtual void onConnected(std::function<void()> logIn) = 0;
    virtual void connect(const std::string& host, int port) = 0;
    virtual bool isConnected() const = 0;

    /// What becomes of a message that has not gone out when the connection is lost.
    enum AfterLoss {
        Drop, // it belonged to the turn as the player saw it
        Keep, // it is still meant: a gift that has been paid for, leaving
    };
    virtual void send(int command, json data, AfterLoss afterLoss = Drop) = 0;

    /// From now on the room hears nothing but the answer to its login, until a scene is there for the rest.
    virtual void hold() = 0;
    virtual void release() = 0;

    /// Connects anew to the same server, to get back in step with it.
    virtual void reconnect() = 0;
    /// Closes while the client is in the background. reconnect() leads back.
    virtual void pause() = 0;
    /// The end: nobody comes back to this server.
    virtual void close() = 0;
};
