#pragma once

#include <optional>
#include <string>
#include <string_view>

/// Compressed bytes, as zlib writes them (RFC 1950).
class Deflate {
public:
    static std::string pack(std::string_view text);
    /// Unpacks as much as the bytes hold: their end may be missing, check value included. Nothing when they are damaged
    /// or of another kind, or when they would grow beyond `limit` bytes.
    static std::optional<std::string> unpack(std::string_view bytes, size_t limit = 16 << 20);
};
