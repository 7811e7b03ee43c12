#include "app/utils/network/DirectLine.h"

#include "engine/scene/Stage.h"

namespace {

constexpr float kBatchSeconds = 0.2f;
constexpr float kDirectRetrySeconds = 5;

} // namespace

DirectLine::DirectLine(Pulse pulse)
    : ServerLine({kBatchSeconds, pulse.seconds, kDirectRetrySeconds}), pulse_(std::move(pulse))
{
}

void DirectLine::send(int command, json data, AfterLoss afterLoss, Haste haste)
{
    if (!isConnected() || (haste != AtOnce && (!isLoggingIn() || haste == Together)))
        return ServerLine::send(command, std::move(data), afterLoss, haste);
    sendWaiting(); // first what has waited, to keep the order
    sendOut({command, std::move(data)}, isLoggingIn());
}

void DirectLine::onStep()
{
    sendWaiting();
    deliverAll(); // hands over what hold() has kept back, once release() was called
}

void DirectLine::sendWaiting()
{
    std::vector<TcpFrame> messages;
    bool isPartOfLogin = true;
    for (Outgoing& message : std::exchange(waiting_, {})) {
        isPartOfLogin &= message.isPartOfLogin;
        messages.push_back(std::move(message.frame));
    }
    for (const TcpFrame& batch : TcpFrame::batches(messages))
        sendOut(batch, isPartOfLogin);
}

void DirectLine::onHeartbeat()
{
    if (Stage::get().time() - lastHeard_ >= pulse_.silence)
        drop("it has fallen silent");
    else
        beat();
}
