#include "engine/io/Deflate.h"

#include <algorithm>
#include <stdexcept>
#include <zlib.h>

namespace {

/// Packs texts. Keeps its zlib stream, since setting one up takes a hundred times longer than packing a short text.
class Packer {
public:
    Packer() { check(deflateInit(&stream_, Z_DEFAULT_COMPRESSION) == Z_OK); }
    ~Packer() { deflateEnd(&stream_); }
    Packer(const Packer&) = delete;

    std::string pack(std::string_view text)
    {
        deflateReset(&stream_);
        std::string bytes(deflateBound(&stream_, text.size()), '\0');
        stream_.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(text.data()));
        stream_.avail_in = uInt(text.size());
        stream_.next_out = reinterpret_cast<Bytef*>(bytes.data());
        stream_.avail_out = uInt(bytes.size());
        check(deflate(&stream_, Z_FINISH) == Z_STREAM_END);
        bytes.resize(stream_.total_out);
        return bytes;
    }

private:
    static void check(bool packed)
    {
        if (!packed)
            throw std::runtime_error("a text could not be compressed");
    }

    z_stream stream_{};
};

} // namespace

std::string Deflate::pack(std::string_view text)
{
    thread_local Packer packer;
    return packer.pack(text);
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
    // Z_BUF_ERROR: the end of the bytes is missing, but the text up to there can be used.
    if ((state != Z_STREAM_END && state != Z_BUF_ERROR) || text.size() > limit)
        return std::nullopt;
    return text;
}
