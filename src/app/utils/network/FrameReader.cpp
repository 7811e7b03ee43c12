#include "app/utils/network/FrameReader.h"

#include "engine/base/Log.h"
#include "engine/io/Deflate.h"

namespace {

constexpr int kLengthField = 4;
constexpr int kHead = 6; // bytes of the command and of the payload's length
/// Bytes of the longest frame: the longest payload, and some to spare.
constexpr int kLongestFrame = 128 << 10;
/// The most bytes that a payload may unpack to. The longest one, the history of a drawing, stays far below.
constexpr size_t kLongestText = 1 << 20;
/// How many bytes that have already been read may stay in the buffer.
constexpr size_t kMostRead = 64 << 10;

} // namespace

void FrameReader::append(std::string_view bytes)
{
    if (buffer_.getPos() > kMostRead) {
        const std::string rest = buffer_.getBytes().substr(buffer_.getPos() - 1);
        buffer_.init();
        buffer_.appendData(rest);
    }
    buffer_.appendData(bytes);
}

std::optional<TcpFrame> FrameReader::next()
{
    if (!damage_.empty() || buffer_.getAvailable() <= kLengthField)
        return std::nullopt;
    const int length = *buffer_.readInt();
    if (length < kHead || length > kLongestFrame) {
        damage_ = "a frame cannot have " + std::to_string(length) + " bytes";
        return std::nullopt;
    }
    if (buffer_.getAvailable() < size_t(length)) {
        buffer_.offset(-kLengthField);
        return std::nullopt;
    }
    return readBody(size_t(length));
}

std::optional<TcpFrame> FrameReader::readBody(size_t length)
{
    const size_t end = buffer_.getPos() + length;
    const int command = *buffer_.readInt();
    const std::optional<std::string_view> payload = buffer_.readStringUShort();
    if (!payload || buffer_.getPos() > end) {
        damage_ = "the payload of command " + std::to_string(command) + " is longer than its frame";
        return std::nullopt;
    }
    const std::string text = Deflate::unpack(*payload, kLongestText).value_or("");
    std::optional<json> data = Json::decode(text);
    if (!data && !payload->empty())
        logLine("the data of command %d cannot be read", command);
    buffer_.setPos(end);
    if (buffer_.getAvailable() == 0)
        buffer_.init();
    return TcpFrame{command, std::move(data).value_or(json()), text.size()};
}
