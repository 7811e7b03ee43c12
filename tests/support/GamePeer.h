#pragma once

#include "app/utils/network/FrameReader.h"
#include "tests/support/Peer.h"

#include <memory>
#include <poll.h>
#include <vector>

/// A game server on this machine for one client. The test decides what it sends.
class GamePeer {
public:
    using Lines = std::vector<std::string>;

    int port() const { return port_; }
    void refuse() { listener_.reset(); }
    void listen() { listener_ = std::make_unique<Listener>(port_); }

    /// Returns true while a connection from the client waits for accept().
    bool called() const
    {
        pollfd file{listener_ ? listener_->socket() : -1, POLLIN, 0};
        return poll(&file, 1, 0) > 0;
    }
    void accept()
    {
        peer_ = std::make_unique<Peer>(*listener_);
        reader_ = FrameReader();
    }
    void hangUp() { peer_.reset(); }

    void say(int command, const json& data)
    {
        write(TcpFrame{command, data}.pack());
        peer_->flush();
    }
    void write(const std::string& bytes) { peer_->write(bytes); }
    /// Waits for at least `least` messages. Returns all that have come since the last call, each as a text with its
    /// command and data: `5 [1,2]`.
    Lines heard(size_t least = 0)
    {
        Lines lines;
        eventually([&] {
            for (const TcpFrame& message : messages())
                lines.push_back(std::to_string(message.command) + " " + message.data.dump());
            return lines.size() >= least;
        });
        return lines;
    }
    std::vector<TcpFrame> messages()
    {
        std::vector<TcpFrame> all;
        reader_.append(peer_->read());
        while (std::optional<TcpFrame> frame = reader_.next())
            all.push_back(std::move(*frame));
        return all;
    }

private:
    std::unique_ptr<Listener> listener_ = std::make_unique<Listener>();
    int port_ = listener_->port();
    std::unique_ptr<Peer> peer_;
    FrameReader reader_;
};
