#include "app/utils/network/ByteArray.h"

#include "engine/io/BytePacker.h"

void ByteArray::init()
{
    _buf.clear();
    _pos = 1;
}

ByteArray& ByteArray::writeInt(int32_t value)
{
    BytePacker::writeInt32(_buf, value);
    return *this;
}

ByteArray& ByteArray::writeStringUShort(std::string_view text)
{
    BytePacker::writeText(_buf, text);
    return *this;
}

std::optional<int32_t> ByteArray::readInt()
{
    size_t index = _pos - 1;
    const std::optional<int32_t> value = BytePacker::readInt32(_buf, index);
    _pos = index + 1;
    return value;
}

std::optional<std::string_view> ByteArray::readStringUShort()
{
    size_t index = _pos - 1;
    const std::optional<std::string_view> text = BytePacker::readText(_buf, index);
    _pos = index + 1;
    return text;
}
