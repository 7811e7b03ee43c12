#include "app/utils/network/TrafficLog.h"

#include "app/utils/common/ScreenLog.h"

namespace {

json withoutSession(const TcpFrame& frame)
{
    json data = frame.data;
    if (frame.command == TcpFrame::Login && data.is_array() && !data.empty() && data[0].is_string())
        data[0] = "...";
    if (frame.command != TcpFrame::Batch)
        return data;
    json messages = json::array();
    for (const TcpFrame& message : TcpFrame::unpackBatch(data))
        messages.push_back(json::array({message.command, withoutSession(message)}));
    return messages;
}

} // namespace

std::string TrafficLog::textOf(const TcpFrame& frame)
{
    return Json::encode(withoutSession(frame));
}

void TrafficLog::add(const char* begin, const TcpFrame& frame)
{
    if (ScreenLog::isOn && frame.command != TcpFrame::Heartbeat)
        ScreenLog::add(begin + std::to_string(frame.command) + "]->" + textOf(frame));
}
