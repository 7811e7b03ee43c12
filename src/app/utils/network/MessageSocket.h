#pragma once

#include "app/utils/network/FrameReader.h"
#include "app/utils/network/SocketBase.h"

/// A connection to a game server that carries messages.
class MessageSocket : public SocketBase {
public:
    using Receive = std::function<void(const TcpFrame&)>;
    explicit MessageSocket(Receive receive);

    void send(const TcpFrame& frame) { SocketBase::send(frame.pack()); }

private:
    void read(const std::string& bytes);

    Receive receive_;
    FrameReader reader_;
};
