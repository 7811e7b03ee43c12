#include "app/utils/network/SocketBase.h"

#include "config/Config.h"
#include "engine/base/Log.h"
#include "engine/scene/Stage.h"

#include <stdexcept>

namespace {

constexpr float kPollSeconds = 0.1f;
constexpr int kConnectPolls = 30; // after 3 s, the server counts as unreachable
/// How often one poll reads at most. The server may send faster than we read, and the client has other things to do.
constexpr int kMostReads = 8;

Timer every(float seconds, std::function<void()> callback)
{
    return Stage::get().scheduler().schedule(std::move(callback), seconds);
}

} // namespace

void SocketBase::connect(const std::string& host, int port)
{
    host_ = host;
    port_ = port;
    connect();
}

void SocketBase::connect()
{
    connectTimeTickScheduler_.stop();
    tickScheduler_.stop();
    isConnected_ = false;
    connectPolls_ = 0;
    tcp_ = std::make_unique<TcpSocket>(host_, port_, config.ISIPV6 ? TcpSocket::Family::IPv6 : TcpSocket::Family::IPv4);
    if (!tryToConnect())
        connectTimeTickScheduler_ = every(kPollSeconds, [this] { pollConnection(); });
}

bool SocketBase::tryToConnect()
{
    if (tcp_->connect() != TcpSocket::State::Connected)
        return false;
    connectTimeTickScheduler_.stop();
    isConnected_ = true;
    tickScheduler_ = every(kPollSeconds, [this] { receive(); });
    dispatchEvent(EVENT_CONNECTED);
    return true;
}

void SocketBase::pollConnection()
{
    if (++connectPolls_ < kConnectPolls) {
        tryToConnect();
        return;
    }
    log("cannot be reached");
    const Ref<SocketBase> self(this);
    close();
    if (self)
        dispatchEvent(EVENT_CONNECT_FAILURE);
}

void SocketBase::receive()
{
    const Ref<SocketBase> self(this);
    for (int reads = 0; reads < kMostReads && self && isConnected_; ++reads) {
        std::optional<std::string> bytes = tcp_->receive();
        if (!bytes)
            return drop("the connection has ended");
        if (bytes->empty())
            return;
        dispatchEvent(EVENT_DATA, {{"data", std::move(*bytes)}});
    }
}

void SocketBase::send(std::string_view bytes)
{
    if (!isConnected_)
        throw std::logic_error("the game server is not connected");
    tcp_->send(bytes);
}

void SocketBase::close()
{
    tickScheduler_.stop();
    connectTimeTickScheduler_.stop();
    isConnected_ = false;
    if (tcp_)
        tcp_->abandon();
    tcp_.reset();
    dispatchEvent(EVENT_CLOSE);
}

void SocketBase::drop(const std::string& why)
{
    log("is lost: " + why);
    const Ref<SocketBase> self(this);
    close();
    if (self)
        dispatchEvent(EVENT_CLOSED);
}

void SocketBase::log(const std::string& what) const
{
    logLine("the game server at %s:%d %s", host_.c_str(), port_, what.c_str());
}
