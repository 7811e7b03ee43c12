#include "app/utils/network/ServerLine.h"

#include "app/Platform.h"
#include "app/utils/event/GameEvent.h"
#include "app/utils/network/NetworkNews.h"
#include "app/utils/network/TrafficLog.h"
#include "engine/base/Clock.h"
#include "engine/base/Errors.h"
#include "engine/scene/Stage.h"
#include "packages/mvc/AppBase.h"

#include <algorithm>

namespace {

/// Bytes that may wait for the room, so that memory stays bounded.
constexpr size_t kLongestBacklog = 4 << 20;
/// Seconds that the host app has to say at which address this device reaches the server.
constexpr float kHostPatience = 3;
/// Seconds that the server has to answer the login. Then the player is told, and after kMostLoginWaits times as long
/// the line drops the connection.
constexpr float kLoginWait = 3;
constexpr int kMostLoginWaits = 3;
/// When so many seconds lie between two steps, the program has stood still, even if no host app has said so.
constexpr double kStandstill = 3;

} // namespace

ServerLine::ServerLine(Tempo tempo) : tempo_(tempo), socket_([this](const TcpFrame& frame) { receive(frame); })
{
    socket_.addEventListener(SocketBase::EVENT_CONNECTED, [this](const Event&) { onConnected(); });
    for (const char* event : {SocketBase::EVENT_CLOSED, SocketBase::EVENT_CONNECT_FAILURE})
        socket_.addEventListener(event, [this](const Event&) { onLost(); });
}

ServerLine::~ServerLine()
{
    close();
}

// ---- Connecting and disconnecting

void ServerLine::connect(const std::string& host, int port)
{
    server_ = Server{host, port};
    open();
}

void ServerLine::open()
{
    stop();
    received_.clear();
    backlog_ = 0;
    if (!server_)
        return;
    // Each network may have another address for the server.
    const auto call = [this, attempt = attempt_](const std::string& host) {
        if (attempt == attempt_)
            this->call(host);
    };
    retry_ = Stage::get().scheduler().once([call, host = server_->host] { call(host); }, kHostPatience);
    Platform::getipv6host(server_->host, server_->port, whileAlive(this, call));
}

void ServerLine::call(const std::string& host)
{
    ++attempt_;
    retry_.stop();
    calledAt_ = Stage::get().time();
    socket_.connect(host, server_->port);
}

void ServerLine::stop()
{
    ++attempt_;
    for (Timer* timer : {&step_, &heartbeat_, &retry_, &check_, &loginWait_})
        timer->stop();
    socket_.close();
    waiting_.erase(std::remove_if(waiting_.begin(), waiting_.end(),
                                  [](const Outgoing& message) { return message.afterLoss == Drop; }),
                   waiting_.end());
}

bool ServerLine::reconnect()
{
    open();
    return server_.has_value();
}

double ServerLine::silence() const
{
    return lastStep_ - lastHeard_;
}

void ServerLine::check(std::function<void()> isGone)
{
    constexpr float kPatience = 3;
    if (!isConnected())
        return;
    beat();
    check_ = Stage::get().scheduler().once(
        [this, asked = Stage::get().time(), isGone = std::move(isGone)] {
            if (lastHeard_ <= asked)
                notify(isGone);
        },
        kPatience);
}

void ServerLine::pause()
{
    stop();
}

void ServerLine::close()
{
    server_.reset();
    stop();
    waiting_.clear();
    received_.clear();
    if (std::exchange(isDown_, false))
        notify(NetworkNews::lineOpen);
}

void ServerLine::onConnected()
{
    Scheduler& scheduler = Stage::get().scheduler();
    lastStep_ = Stage::get().time();
    step_ = scheduler.schedule([this] { pump(); }, tempo_.step);
    heartbeat_ = scheduler.schedule([this] { onHeartbeat(); }, tempo_.heartbeat);
    loginWait_ = scheduler.schedule([this] { onLoginUnanswered(); }, kLoginWait);
    loginWaits_ = 0;
    answered_ = beats_;
    lastHeard_ = Stage::get().time();
    noteAnswer();

    // The login goes out first: the server ignores all messages before it.
    const Ref<ServerLine> self(this);
    std::deque<Outgoing> others = std::exchange(waiting_, {});
    isLoggingIn_ = true;
    notify(logIn_);
    if (!self)
        return;
    isLoggingIn_ = false;
    for (Outgoing& message : others) {
        message.isPartOfLogin = true;
        waiting_.push_back(std::move(message));
    }
}

/// Tells the player that the server does not answer the login, and after some time drops the connection: a server that
/// hangs still accepts connections.
void ServerLine::onLoginUnanswered()
{
    sayDown();
    if (++loginWaits_ == kMostLoginWaits)
        drop("it does not answer the login");
}

void ServerLine::onOpen()
{
    loginWait_.stop();
    noteAnswer();
    if (std::exchange(isDown_, false))
        notify(NetworkNews::lineOpen);
}

void ServerLine::noteAnswer()
{
    const double now = Stage::get().time();
    lastAnswerTime_ = now - std::exchange(calledAt_, now);
}

void ServerLine::sayDown()
{
    if (isHidden())
        return;
    isDown_ = true;
    notify(NetworkNews::lineLost);
}

/// Calls onStep(). After a standstill of the program, the messages that have arrived are out of date: the room gets
/// them all at once, and a new login brings the present state.
void ServerLine::pump()
{
    const double now = Stage::get().time();
    if (now - std::exchange(lastStep_, now) < kStandstill)
        return onStep();
    const Ref<ServerLine> self(this);
    deliverAll();
    if (self && isConnected())
        reconnect();
}

/// Tells the player that the connection is lost or could not be made, and connects again after a pause. A hidden line
/// only tells its seat. The room still gets what has arrived, since the end of the match may be in it.
void ServerLine::onLost()
{
    stop();
    lastAnswerTime_ = 0;
    sayDown();
    if (ViewBase* scene = isHidden() ? nullptr : AppBase::getRunningScene())
        scene->onNetWorkError();
    const Ref<ServerLine> self(this);
    deliverAll();
    if (!self || !server_ || socket_.isConnected())
        return;
    if (isHidden())
        notify(lose_);
    else
        retry_ = Stage::get().scheduler().once([this] { open(); }, tempo_.retry);
}

// ---- Sending

void ServerLine::send(int command, json data, AfterLoss afterLoss, Haste)
{
    if (isConnected() || (server_ && afterLoss == Keep))
        waiting_.push_back({{command, std::move(data)}, afterLoss, isLoggingIn_});
}

int ServerLine::beat(Haste haste)
{
    if (!isConnected())
        return beats_;
    send(TcpFrame::Heartbeat, pulse(), Drop, haste);
    return ++beats_;
}

void ServerLine::sendOut(const TcpFrame& frame, bool isPartOfLogin)
{
    TrafficLog::add(" [send : ", frame);
    lastSent_ = Stage::get().time();
    if (frame.command == TcpFrame::Heartbeat)
        heartbeatSent_ = Clock::monotonic();
    socket_.send(frame);
    if (!isPartOfLogin)
        notify(takePart_);
}

// ---- Receiving

void ServerLine::receive(const TcpFrame& frame)
{
    TrafficLog::add(" [封包 receve : ", frame);
    lastHeard_ = Stage::get().time();
    if (loginWait_.running() && frame.command != TcpFrame::Heartbeat)
        onOpen();
    if (frame.command != TcpFrame::Batch)
        received_.push_back(frame);
    else
        for (TcpFrame& message : TcpFrame::unpackBatch(frame.data))
            received_.push_back(std::move(message));

    backlog_ += sizeof frame + frame.size;
    if (backlog_ > kLongestBacklog) {
        received_.clear();
        return drop("it has sent more than can wait");
    }
    if (frame.command == TcpFrame::Heartbeat)
        GameEvent::dispatchEvent(GameEvent::register_request_(TcpFrame::Heartbeat),
                                 {{"tick_time", Clock::monotonic() - heartbeatSent_}});
    onArrival();
}

bool ServerLine::deliverNext()
{
    const auto next = std::find_if(received_.begin(), received_.end(), [this](const TcpFrame& frame) {
        return !allowedWhileHeld_ || frame.command == TcpFrame::Heartbeat ||
               allowedWhileHeld_->count(frame.command) > 0;
    });
    if (next == received_.end())
        return false;
    const TcpFrame frame = std::move(*next);
    received_.erase(next);
    if (received_.empty())
        backlog_ = 0;
    answered_ = std::min(beats_, answered_ + (frame.command == TcpFrame::Heartbeat));
    notify(hear_, frame.command, frame.data);
    return true;
}

void ServerLine::deliverAll()
{
    const Ref<ServerLine> self(this);
    while (self && deliverNext())
        continue;
}
