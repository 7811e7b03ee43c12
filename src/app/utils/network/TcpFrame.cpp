#include "app/utils/network/TcpFrame.h"

#include "app/utils/common/JsonValues.h"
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

std::vector<TcpFrame> TcpFrame::batches(const std::vector<TcpFrame>& messages)
{
    constexpr size_t kLongest = 60000; // bytes of text, which fit into one message even if packing saves nothing
    constexpr size_t kCommand = 16;
    std::vector<TcpFrame> all;
    size_t length = 0;
    for (const TcpFrame& message : messages) {
        const size_t size = Json::encode(message.data).size() + kCommand;
        if (all.empty() || length + size > kLongest) {
            all.push_back({Batch, json::array()});
            length = 0;
        }
        length += size;
        all.back().data.push_back(json::array({message.command, message.data}));
    }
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
