#include "app/utils/network/TcpFrame.h"

#include "app/utils/common/Numbers.h"
#include "app/utils/network/ByteArray.h"
#include "engine/io/Deflate.h"

std::string TcpFrame::pack() const
{
    ByteArray body;
    body.writeInt(command).writeStringUShort(Deflate::pack(Json::encode(data)));
    ByteArray frame;
    frame.writeInt(int32_t(body.getLen())).appendData(body.getBytes());
    return frame.getBytes();
}

TcpFrame TcpFrame::batch(const std::vector<TcpFrame>& messages)
{
    TcpFrame all{Batch, json::array()};
    for (const TcpFrame& message : messages)
        all.data.push_back(json::array({message.command, message.data}));
    return all;
}

std::vector<TcpFrame> TcpFrame::unpackBatch(const json& data)
{
    std::vector<TcpFrame> messages;
    if (data.is_array())
        for (const json& pair : data)
            if (!fieldOf(pair, 0).is_null())
                messages.push_back({int(toInteger(pair, 0)), fieldOf(pair, 1)});
    return messages;
}
