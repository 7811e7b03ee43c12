#include "app/utils/network/Request.h"

#include "app/GameIds.h"
#include "app/MyApp.h"
#include "app/Platform.h"
#include "app/utils/event/GameEvent.h"
#include "app/utils/network/MessageSocket.h"
#include "app/utils/network/NetworkNotice.h"
#include "app/utils/network/TrafficLog.h"
#include "engine/base/Clock.h"
#include "engine/scene/Stage.h"

#include <algorithm>

namespace {

constexpr float kPumpSeconds = 0.1f;
constexpr float kReconnectSeconds = 0.1f;
constexpr int kMostUnanswered = 3;
/// Of JSON that waits for the room. Who is so far behind catches up by a new login, and the memory stays bounded.
constexpr size_t kLongestBacklog = 4 << 20;
/// The login to a Baloot tournament.
constexpr int kMatchLogin = 110;

struct Server {
    std::string host;
    int port;
};

/// The state of the one connection.
struct Session {
    std::unique_ptr<MessageSocket> socket;
    std::optional<Server> server;
    std::function<void()> connectionCallback;
    std::deque<TcpFrame> received;
    size_t backlog = 0; // since `received` was last empty

    Timer pump;
    Timer heartBeat;
    Timer reconnect;
    bool sendsNext = true;
    int unanswered = 0;         // heartbeats since anything arrived
    double lastSendAt = 0;      // by the time of the stage
    double heartBeatSentAt = 0; // by the machine's
} session;

int heartBeatSeconds()
{
    return Platform::gameId == GAME_QUENZARI_ID ? 60 : 15;
}

void start(Timer& timer, float seconds, void (*callback)())
{
    if (!timer.running())
        timer = Stage::get().scheduler().schedule(callback, seconds);
}

void stopTimers()
{
    session.pump.stop();
    session.heartBeat.stop();
    session.reconnect.stop();
}

// ---- Sending

/// The player takes part again once he does more than log in.
void endReconnection(int command)
{
    const std::shared_ptr<BaseUser> room = app ? app->gameUser : nullptr;
    if (room && room->isReconnection && command != TcpFrame::Login && !(room->isMatch && command == kMatchLogin))
        room->setReconnection(false);
}

void sendOldest()
{
    const TcpFrame frame = std::move(session.socket->waiting.front());
    session.socket->waiting.pop_front();
    endReconnection(frame.command);
    TrafficLog::add(" [send : ", frame);
    session.lastSendAt = Stage::get().time();
    if (frame.command == TcpFrame::Heartbeat)
        session.heartBeatSentAt = Clock::monotonic();
    session.socket->send(frame);
}

void beat()
{
    if (Stage::get().time() - session.lastSendAt <= heartBeatSeconds())
        return;
    Request::socketSend(TcpFrame::Heartbeat, json::object());
    if (++session.unanswered < kMostUnanswered)
        return;
    session.unanswered = 0;
    session.socket->drop();
}

// ---- Receiving

void receive(const TcpFrame& frame)
{
    TrafficLog::add(" [封包 receve : ", frame);
    if (frame.command != TcpFrame::Batch)
        session.received.push_back(frame);
    else
        for (TcpFrame& message : TcpFrame::unpackBatch(frame.data))
            session.received.push_back(std::move(message));

    session.backlog += frame.size;
    if (session.backlog > kLongestBacklog) {
        session.received.clear();
        session.socket->drop();
    } else if (frame.command == TcpFrame::Heartbeat) {
        GameEvent::dispatchEvent(GameEvent::register_request_(TcpFrame::Heartbeat),
                                 {{"tick_time", Clock::monotonic() - session.heartBeatSentAt}});
    }
}

/// Hands one message to the room. False when none may pass.
bool deliverNext()
{
    auto next = std::find_if(session.received.begin(), session.received.end(), [](const TcpFrame& frame) {
        return Request::_isOpenTree || frame.command == TcpFrame::Login;
    });
    if (next == session.received.end())
        return false;
    const TcpFrame frame = std::move(*next);
    session.received.erase(next);
    if (session.received.empty())
        session.backlog = 0;
    GameEvent::dispatchEvent(GameEvent::EVENT_SOCKET_DATE, {{"modId", frame.command}, {"data", frame.data}});
    return true;
}

// ---- Coming and going

/// A message leaves at every second step, and one reaches the room at each.
void pump()
{
    if (session.sendsNext && !session.socket->waiting.empty())
        sendOldest();
    session.sendsNext = !session.sendsNext;
    deliverNext();
}

void onConnected()
{
    session.reconnect.stop();
    start(session.heartBeat, float(heartBeatSeconds()), beat);
    start(session.pump, kPumpSeconds, pump);
    session.socket->logIn(session.connectionCallback);
}

/// The connection is lost or has not come about. What had arrived by then still counts, the end of the match above all.
void reconnect()
{
    stopTimers();
    start(session.reconnect, kReconnectSeconds, [] {
        if (!deliverNext())
            Request::swichNetWork();
    });
}

void closeSocket()
{
    stopTimers();
    if (session.socket)
        session.socket->close();
}

class SharedLine : public RoomLine {
public:
    void onConnected(std::function<void()> logIn) override { Request::socketConnected(std::move(logIn)); }
    void connect(const std::string& host, int port) override { Request::socketConnect(host, port); }
    bool isConnected() const override { return Request::getIsConnected(); }
    void send(int command, json data, AfterLoss) override { Request::socketSend(command, std::move(data)); }
    void hold() override { Request::_isOpenTree = false; }
    void release() override { Request::_isOpenTree = true; }
    void reconnect() override { Request::swichNetWork(); }
    void pause() override { Request::socketOnPause(); }
    void close() override { Request::socketClose(); }
};

} // namespace

std::shared_ptr<RoomLine> Request::line()
{
    static const auto line = std::make_shared<SharedLine>();
    return line;
}

void Request::socketConnect(const std::string& host, int port)
{
    if (session.socket)
        return;
    session.server = Server{host, port};
    session.received.clear();
    session.backlog = 0;
    session.sendsNext = true;
    session.socket = std::make_unique<MessageSocket>(receive);
    session.socket->addEventListener(SocketBase::EVENT_CONNECTED, [](const Event&) { onConnected(); });
    session.socket->addEventListener(SocketBase::EVENT_DATA, [](const Event&) { session.unanswered = 0; });
    session.socket->_reconnect = reconnect;
    session.socket->connect(host, port);
}

void Request::socketConnected(std::function<void()> callback)
{
    if (callback)
        session.connectionCallback = std::move(callback);
}

bool Request::getIsConnected()
{
    return session.socket && session.socket->isConnected();
}

void Request::socketClose()
{
    closeSocket();
    session = Session();
    NetworkNotice::hide();
}

void Request::socketOnPause()
{
    closeSocket();
}

void Request::swichNetWork()
{
    closeSocket();
    session.socket.reset();
    session.received.clear();
    if (const std::optional<Server> server = session.server)
        socketConnect(server->host, server->port);
}

void Request::socketSend(int command, json data)
{
    if (session.socket)
        session.socket->waiting.push_back({command, std::move(data)});
}
