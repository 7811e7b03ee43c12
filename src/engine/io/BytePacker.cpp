#include "engine/io/BytePacker.h"

#include <stdexcept>

namespace {

template <class Number> void write(std::string& bytes, Number value)
{
    for (int shift = 8 * (sizeof(Number) - 1); shift >= 0; shift -= 8)
        bytes += char(value >> shift & 0xFF);
}

template <class Number> std::optional<Number> read(std::string_view bytes, size_t& position)
{
    if (position > bytes.size() || bytes.size() - position < sizeof(Number))
        return std::nullopt;
    Number value = 0;
    for (size_t i = 0; i < sizeof(Number); ++i)
        value = Number(value << 8 | uint8_t(bytes[position++]));
    return value;
}

} // namespace

void BytePacker::writeInt32(std::string& bytes, int32_t value)
{
    write(bytes, uint32_t(value));
}

void BytePacker::writeUint16(std::string& bytes, uint16_t value)
{
    write(bytes, value);
}

void BytePacker::writeText(std::string& bytes, std::string_view text)
{
    if (text.size() > UINT16_MAX)
        throw std::length_error("a text of " + std::to_string(text.size()) + " bytes is too long to be packed");
    writeUint16(bytes, uint16_t(text.size()));
    bytes += text;
}

std::optional<int32_t> BytePacker::readInt32(std::string_view bytes, size_t& position)
{
    std::optional<uint32_t> value = read<uint32_t>(bytes, position);
    return value ? std::optional<int32_t>(int32_t(*value)) : std::nullopt;
}

std::optional<uint16_t> BytePacker::readUint16(std::string_view bytes, size_t& position)
{
    return read<uint16_t>(bytes, position);
}

std::optional<std::string_view> BytePacker::readText(std::string_view bytes, size_t& position)
{
    size_t begin = position;
    std::optional<uint16_t> length = readUint16(bytes, begin);
    if (!length || bytes.size() - begin < *length)
        return std::nullopt;
    position = begin + *length;
    return bytes.substr(begin, *length);
}
