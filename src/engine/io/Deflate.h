#pragma once

#include <optional>
#include <string>
#include <string_view>

/// Compressed bytes, as zlib writes them (RFC 1950).
class Deflate {
public:
    static std::string pack(std::string_view text);
    /// Unpacks the bytes. If their end is missing, returns the text as far as it goes. Returns nothing when the bytes
    /// are damaged or were not packed, or when the text is longer than `limit` bytes.
    static std::optional<std::string> unpack(std::string_view bytes, size_t limit = 16 << 20);
};
