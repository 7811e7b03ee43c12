#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

/// Numbers and texts as bytes, the highest byte first. Writing appends to `bytes`. Reading begins at `position` and
/// moves it on; when the bytes end too early, it returns nothing and leaves the position.
class BytePacker {
public:
    static void writeInt32(std::string& bytes, int32_t value);
    static void writeUint16(std::string& bytes, uint16_t value);
    /// The text's length as a uint16, then the text. Throws when it has more than 65,535 bytes.
    static void writeText(std::string& bytes, std::string_view text);

    static std::optional<int32_t> readInt32(std::string_view bytes, size_t& position);
    static std::optional<uint16_t> readUint16(std::string_view bytes, size_t& position);
    /// The text is a part of `bytes`, not a copy.
    static std::optional<std::string_view> readText(std::string_view bytes, size_t& position);
};
