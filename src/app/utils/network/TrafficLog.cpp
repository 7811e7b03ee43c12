#include "app/utils/network/TrafficLog.h"

#include "app/utils/common/KW.h"

namespace {

/// A login begins with the session.
json withoutSession(const TcpFrame& frame)
{
    json data = frame.data;
    if (frame.command == TcpFrame::Login && data.is_array() && !data.empty() && data[0].is_string())
        data[0] = "...";
    if (frame.command != TcpFrame::Batch)
        return data;
    std::vector<TcpFrame> messages = TcpFrame::unpackBatch(data);
    for (TcpFrame& message : messages)
        message.data = withoutSession(message);
    return TcpFrame::batch(messages).data;
}

} // namespace

std::string TrafficLog::textOf(const TcpFrame& frame)
{
    return Json::encode(withoutSession(frame));
}

void TrafficLog::add(const char* begin, const TcpFrame& frame)
{
    if (KW::isLog && frame.command != TcpFrame::Heartbeat)
        KW::setLog(begin + std::to_string(frame.command) + "]->" + textOf(frame));
}
