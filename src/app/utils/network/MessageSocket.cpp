#include "app/utils/network/MessageSocket.h"

#include "app/utils/network/NetworkNotice.h"
#include "engine/base/Errors.h"
#include "engine/base/Log.h"

MessageSocket::MessageSocket(Receive receive) : receive_(std::move(receive))
{
    addEventListener(EVENT_CONNECTED, [this](const Event&) {
        reader_ = FrameReader();
        NetworkNotice::hide();
    });
    addEventListener(EVENT_DATA, [this](const Event& event) { read(event.get<std::string>("data")); });
    for (const char* down : {EVENT_CLOSED, EVENT_CONNECT_FAILURE})
        addEventListener(down, [](const Event&) { NetworkNotice::show(); });
}

void MessageSocket::logIn(const std::function<void()>& connect)
{
    const Ref<SocketBase> self(this);
    std::deque<TcpFrame> others = std::exchange(waiting, {});
    notify(connect);
    if (!self)
        return;
    // The connection before this one may have ended before its login had gone out.
    for (TcpFrame& message : others)
        if (message.command != TcpFrame::Login)
            waiting.push_back(std::move(message));
}

void MessageSocket::send(const TcpFrame& frame)
{
    SocketBase::send(frame.pack());
}

void MessageSocket::read(const std::string& bytes)
{
    const Ref<SocketBase> self(this);
    reader_.append(bytes);
    while (std::optional<TcpFrame> frame = reader_.next()) {
        notify(receive_, *frame);
        if (!self || !isConnected())
            return; // the game has had enough
    }
    if (reader_.damage().empty())
        return;
    logLine("the game server sent nonsense: %s", reader_.damage().c_str());
    drop();
}
