#include "engine/io/BytePacker.h"

#include <stdexcept>

void BytePacker::writeText(std::string& bytes, std::string_view text)
{
    if (text.size() > UINT16_MAX)
        throw std::length_error("a text of " + std::to_string(text.size()) + " bytes is too long to be packed");
    write(bytes, uint16_t(text.size()));
    bytes += text;
}

std::optional<std::string_view> BytePacker::readText(std::string_view bytes, size_t& position)
{
    size_t begin = position;
    const std::optional<uint16_t> length = read<uint16_t>(bytes, begin);
    if (!length || bytes.size() - begin < *length)
        return std::nullopt;
    position = begin + *length;
    return bytes.substr(begin, *length);
}
