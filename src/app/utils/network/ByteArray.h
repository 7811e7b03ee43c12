#pragma once

#include "engine/io/BytePacker.h"

/// Bytes that are written at the end and read from a position on, which counts from 1. Numbers have their highest byte
/// first.
class ByteArray {
public:
    /// Removes all bytes.
    void init();

    size_t getLen() const { return _buf.size(); }
    const std::string& getBytes() const { return _buf; }
    size_t getPos() const { return _pos; }
    void setPos(size_t position) { _pos = position; }
    void offset(long distance) { _pos += size_t(distance); }
    size_t getAvailable() const { return _pos <= _buf.size() ? _buf.size() - _pos + 1 : 0; }

    void appendData(std::string_view bytes) { _buf += bytes; }
    template <class Number> ByteArray& writeNumber(Number value)
    {
        BytePacker::write(_buf, value);
        return *this;
    }
    ByteArray& writeInt(int32_t value) { return writeNumber(value); }
    /// Appends the text's length in two bytes, then the text. Throws when it has more than 65,535 bytes.
    ByteArray& writeStringUShort(std::string_view text);

    template <class Number> std::optional<Number> readNumber()
    {
        size_t index = _pos - 1;
        const std::optional<Number> value = BytePacker::read<Number>(_buf, index);
        _pos = index + 1;
        return value;
    }
    std::optional<int32_t> readInt() { return readNumber<int32_t>(); }
    /// Reads a text, which is a part of these bytes, not a copy.
    std::optional<std::string_view> readStringUShort();

private:
    std::string _buf;
    size_t _pos = 1;
};
