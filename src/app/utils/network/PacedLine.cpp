#include "app/utils/network/PacedLine.h"

#include "app/Game.h"
#include "engine/scene/Stage.h"

#include <algorithm>

namespace {

constexpr float kStepSeconds = 0.1f;
constexpr float kPacedRetrySeconds = 0.1f;

} // namespace

PacedLine::PacedLine() : ServerLine({kStepSeconds, Game::current().line.heartbeat, kPacedRetrySeconds}) {}

void PacedLine::onStep()
{
    if (sendsNext_ && !waiting_.empty()) {
        const Outgoing next = std::move(waiting_.front());
        waiting_.pop_front();
        sendOut(next.frame, next.isPartOfLogin);
    }
    sendsNext_ = !sendsNext_;
    deliverNext();
}

/// Sends a heartbeat when nothing was sent, or nothing received, for a while. If the server has not answered when the
/// next one is due, drops the connection: the player's turn may come, so the client waits no longer.
void PacedLine::onHeartbeat()
{
    const double now = Stage::get().time();
    if (lastHeard_ <= askedAt_)
        return drop("it does not answer");
    if (now - std::min(lastSent_, lastHeard_) <= tempo_.heartbeat)
        return;
    askedAt_ = now;
    beat();
}
