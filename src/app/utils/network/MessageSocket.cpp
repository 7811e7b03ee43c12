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
    addEventListener(EVENT_CLOSED, [this](const Event&) {
        waiting.clear();
        NetworkNotice::show();
    });
    addEventListener(EVENT_CONNECT_FAILURE, [](const Event&) { NetworkNotice::show(); });
}

void MessageSocket::logIn(const std::function<void()>& connect)
{
    const Ref<SocketBase> self(this);
    std::deque<TcpFrame> others = std::exchange(waiting, {});
    notify(connect);
    if (self)
        std::move(others.begin(), others.end(), std::back_inserter(waiting));
}

size_t MessageSocket::send(const TcpFrame& frame)
{
    const std::string bytes = frame.pack();
    SocketBase::send(bytes);
    return bytes.size();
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
