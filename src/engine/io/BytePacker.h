#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

/// Writes numbers and texts as bytes, the highest byte first, and reads them. When the bytes end too early, reading
/// returns nothing and leaves `position` as it is.
class BytePacker {
public:
    /// Writes a whole number of 8 to 64 bits.
    template <class Number> static void write(std::string& bytes, Number value)
    {
        for (int shift = 8 * (sizeof(Number) - 1); shift >= 0; shift -= 8)
            bytes += char(uint64_t(value) >> shift & 0xFF);
    }
    /// Writes the text's length as a uint16, then the text. Throws when the text has more than 65,535 bytes.
    static void writeText(std::string& bytes, std::string_view text);

    template <class Number> static std::optional<Number> read(std::string_view bytes, size_t& position)
    {
        if (position > bytes.size() || bytes.size() - position < sizeof(Number))
            return std::nullopt;
        uint64_t value = 0;
        for (size_t i = 0; i < sizeof(Number); ++i)
            value = value << 8 | uint8_t(bytes[position++]);
        return Number(value);
    }
    static std::optional<std::string_view> readText(std::string_view bytes, size_t& position);
};
