#include "app/utils/network/MessageSocket.h"

#include "engine/base/Errors.h"

MessageSocket::MessageSocket(Receive receive) : receive_(std::move(receive))
{
    addEventListener(EVENT_CONNECTED, [this](const Event&) { reader_ = FrameReader(); });
    addEventListener(EVENT_DATA, [this](const Event& event) { read(event.get<std::string>("data")); });
}

void MessageSocket::read(const std::string& bytes)
{
    const Ref<SocketBase> self(this);
    reader_.append(bytes);
    while (std::optional<TcpFrame> frame = reader_.next()) {
        notify(receive_, *frame);
        if (!self || !isConnected())
            return;
    }
    if (!reader_.damage().empty())
        drop("it sent nonsense: " + reader_.damage());
}
