#pragma once

#include "engine/io/Json.h"

#include <string>
#include <vector>

/// A message between a client and a game server, in either direction.
struct TcpFrame {
    /// The commands that belong to the connection.
    static constexpr int Login = 1;
    static constexpr int Batch = 55;
    static constexpr int Heartbeat = 100;

    int command = 0;
    /// The content of the message; null when it arrived damaged.
    json data;
    /// The length of the data's JSON text in bytes, for a message that has arrived.
    size_t size = 0;

    /// Returns the message as bytes to send. Throws when the data is too long: packed, it must fit into 65,535 bytes.
    std::string pack() const;

    /// Packs several messages into one, or into as few as have room for them.
    static std::vector<TcpFrame> batches(const std::vector<TcpFrame>& messages);
    static std::vector<TcpFrame> unpackBatch(const json& data);
};
