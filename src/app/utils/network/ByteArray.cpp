#include "app/utils/network/ByteArray.h"

void ByteArray::init()
{
    _buf.clear();
    _pos = 1;
}

ByteArray& ByteArray::writeStringUShort(std::string_view text)
{
    BytePacker::writeText(_buf, text);
    return *this;
}

std::optional<std::string_view> ByteArray::readStringUShort()
{
    size_t index = _pos - 1;
    const std::optional<std::string_view> text = BytePacker::readText(_buf, index);
    _pos = index + 1;
    return text;
}
