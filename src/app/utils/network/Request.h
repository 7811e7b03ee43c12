#pragma once

#include "app/utils/network/RoomLine.h"

#include <memory>

/// The connection to a game server that Ludo, Baloot and the spy game share; there is one at a time.
///
/// Messages go out and reach the room at a steady pace, one after the other. A lost connection comes back by itself, to
/// the same server, once the room has heard all that had arrived. What had not gone out by then is dropped: it was
/// meant for a state of the match that the new login brings up to date.
class Request {
public:
    /// The same as the room knows it.
    static std::shared_ptr<RoomLine> line();

    /// Connects, unless there is a connection already, be it a paused one.
    static void socketConnect(const std::string& host, int port);
    /// `callback` runs each time that the connection stands: the place for the room login.
    static void socketConnected(std::function<void()> callback);
    static bool getIsConnected();
    /// The end: nobody comes back to this server, and the callback is forgotten.
    static void socketClose();
    /// Closes while the client is in the background. Only swichNetWork() leads back.
    static void socketOnPause();
    /// Connects to the same server anew, to get back in step with it. What has arrived but not reached the room is
    /// dropped.
    static void swichNetWork();

    /// Queues a message. An empty `data` is `json::array()` or `json::object()`, as the command wants it.
    static void socketSend(int command, json data);
    /// While this is false, the room hears nothing but the answer to its login; all else waits until the scene is
    /// ready.
    static inline bool _isOpenTree = true;
};
