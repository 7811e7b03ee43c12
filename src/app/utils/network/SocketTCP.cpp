#include "app/utils/network/SocketTCP.h"

#include "app/MyApp.h"
#include "app/utils/event/GameEvent.h"
#include "app/utils/network/NetworkNotice.h"
#include "app/utils/network/TrafficLog.h"
#include "engine/scene/Stage.h"

namespace {

constexpr float kBatchSeconds = 0.2f;
/// The room, which a game may ask for while it still catches up.
constexpr int kRoom = 2;

void receive(const TcpFrame& frame)
{
    TrafficLog::add("[receive : ", frame);
    GameEvent::dispatchEvent(GameEvent::EVENT_SOCKET_DATE, {{"modId", frame.command}, {"data", frame.data}});
}

} // namespace

SocketTCP::SocketTCP() : sock_(receive)
{
    sock_.addEventListener(SocketBase::EVENT_CONNECTED, [this](const Event&) { onConnected(); });
    sock_.addEventListener(SocketBase::EVENT_CLOSE, [this](const Event&) { scheduler_.stop(); });
}

SocketTCP::~SocketTCP()
{
    socketClose();
}

void SocketTCP::connect(const std::string& host, int port)
{
    _host = host;
    _port = port;
    sock_.connect(host, port);
}

void SocketTCP::onConnected()
{
    scheduler_.stop();
    scheduler_ = Stage::get().scheduler().schedule([this] { sendCache(); }, kBatchSeconds);
    sock_.logIn(setConnect_);
}

void SocketTCP::send(int command, const json& data)
{
    if (app && app->gameUser && command != TcpFrame::Login && command != kRoom)
        app->gameUser->setReconnection(false);
    const TcpFrame frame{command, data};
    TrafficLog::add("[send : ", frame);
    if (connected())
        TrafficLog::add("[sendState : ", {command, sock_.send(frame)});
}

void SocketTCP::sendData(int command, json data)
{
    sock_.waiting.push_back({command, std::move(data)});
}

void SocketTCP::sendCache()
{
    if (sock_.waiting.empty())
        return;
    const std::deque<TcpFrame> messages = std::exchange(sock_.waiting, {});
    send(TcpFrame::Batch, TcpFrame::batch({messages.begin(), messages.end()}).data);
}

void SocketTCP::socketClose()
{
    sock_.close();
    sock_.waiting.clear();
    NetworkNotice::hide();
}
