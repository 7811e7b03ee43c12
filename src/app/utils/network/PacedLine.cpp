#include "app/utils/network/PacedLine.h"

#include "app/Game.h"
#include "engine/scene/Stage.h"

namespace {

constexpr float kStepSeconds = 0.1f;
constexpr float kPacedRetrySeconds = 0.1f;
constexpr int kMostUnanswered = 3;

} // namespace

PacedLine::PacedLine() : ServerLine({kStepSeconds, Game::current().line.heartbeat, kPacedRetrySeconds}) {}

/// A message leaves at every second step, and one reaches the room at each.
void PacedLine::onStep()
{
    if (sendsNext_ && !waiting_.empty()) {
        const Outgoing next = std::move(waiting_.front());
        waiting_.pop_front();
        sendOut(next.frame, next.isLogin);
    }
    sendsNext_ = !sendsNext_;
    deliverNext();
}

/// Who says nothing himself asks whether the server is still there.
void PacedLine::onHeartbeat()
{
    if (Stage::get().time() - lastSent_ <= tempo_.heartbeat)
        return;
    if (std::exchange(unansweredSince_, lastHeard_) != lastHeard_)
        unanswered_ = 0;
    if (++unanswered_ == kMostUnanswered)
        return drop();
    send(TcpFrame::Heartbeat, json::object());
}
