#pragma once

#include "app/utils/network/FrameReader.h"
#include "app/utils/network/SocketBase.h"

#include <deque>

/// A connection to a game server in terms of messages: what both ways of using one have in common. While it is down and
/// being restored, the player sees a notice.
class MessageSocket : public SocketBase {
public:
    using Receive = std::function<void(const TcpFrame&)>;
    /// `receive` gets each message as soon as it is complete.
    explicit MessageSocket(Receive receive);

    /// What waits to be sent, the oldest first. The owner decides when it goes. It ends with the connection: a move
    /// that did not get out was meant for a state of the match that the next login brings up to date, and the player,
    /// who sees his turn again, must not have moved already.
    std::deque<TcpFrame> waiting;
    /// For a new connection: runs a game's connect function. The login that it queues goes before all that waits
    /// already, since the server listens to nobody else.
    void logIn(const std::function<void()>& connect);
    /// Sends at once, and says how many bytes that were. Throws without a connection.
    size_t send(const TcpFrame& frame);

private:
    void read(const std::string& bytes);

    Receive receive_;
    FrameReader reader_;
};
