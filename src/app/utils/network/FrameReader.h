#pragma once

#include "app/utils/network/ByteArray.h"
#include "app/utils/network/TcpFrame.h"

#include <optional>
#include <string>
#include <string_view>

/// Finds the messages in what arrives over one connection, however the line has cut it into pieces:
///
///     reader.append(bytes);
///     while (std::optional<TcpFrame> frame = reader.next())
///         ...
///     if (!reader.damage().empty())
///         ... // the connection is of no more use
class FrameReader {
public:
    void append(std::string_view bytes);
    std::optional<TcpFrame> next();
    /// What is wrong with the bytes, or "".
    const std::string& damage() const { return damage_; }

private:
    std::optional<TcpFrame> readBody(size_t length);

    ByteArray buffer_;
    std::string damage_;
};
