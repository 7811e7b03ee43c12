#include "engine/io/Deflate.h"

#include <algorithm>
#include <stdexcept>
#include <zlib.h>

std::string Deflate::pack(std::string_view text)
{
    uLongf size = compressBound(text.size());
    std::string bytes(size, '\0');
    auto* target = reinterpret_cast<Bytef*>(bytes.data());
    if (compress(target, &size, reinterpret_cast<const Bytef*>(text.data()), text.size()) != Z_OK)
        throw std::runtime_error("a text could not be compressed");
    bytes.resize(size);
    return bytes;
}

std::optional<std::string> Deflate::unpack(std::string_view bytes, size_t limit)
{
    z_stream stream{};
    if (inflateInit(&stream) != Z_OK)
        return std::nullopt;
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(bytes.data()));
    stream.avail_in = uInt(bytes.size());

    std::string text;
    int state = Z_OK;
    while (state == Z_OK && text.size() <= limit) {
        char piece[16 << 10];
        stream.next_out = reinterpret_cast<Bytef*>(piece);
        stream.avail_out = sizeof piece;
        state = inflate(&stream, Z_NO_FLUSH);
        text.append(piece, sizeof piece - stream.avail_out);
    }
    inflateEnd(&stream);
    // Z_BUF_ERROR: the bytes ended before the stream did.
    if ((state != Z_STREAM_END && state != Z_BUF_ERROR) || text.size() > limit)
        return std::nullopt;
    return text;
}
