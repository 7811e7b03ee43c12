#pragma once

#include "engine/io/TcpSocket.h"
#include "server/net/Trouble.h"

#include <deque>
#include <string>

namespace server {

/// A client's connection, with the delays and failures that its Trouble asks for.
class Line {
public:
    /// `late`: the member of Trouble that delays this kind of line, in addition to `Trouble::late`.
    Line(int socket, const Trouble& trouble, double Trouble::*late) : socket_(socket), trouble_(trouble), late_(late) {}

    void advance(double seconds);

    /// What the client has sent. Whoever reads it removes it.
    std::string received;
    void send(std::string bytes);

    /// Ends the connection once everything has been sent.
    void close() { closing_ = true; }
    void breakOff() { ended_ = !isDead_; }
    bool ended() const { return ended_; }
    /// Whether the line has died without a word: see Trouble::linesDie.
    bool isDead() const { return isDead_; }

private:
    struct Message {
        double due;
        std::string bytes;
    };

    void receive();
    void receiveDue();
    void sendDue();
    void sendPiece();

    TcpSocket socket_;
    const Trouble& trouble_;
    double Trouble::*const late_;
    double time_ = 0;
    std::deque<Message> coming_;
    std::deque<Message> messages_;
    std::string ready_;
    size_t waiting_ = 0; // bytes in messages_ and ready_
    size_t receivedCount_ = 0;
    size_t sentCount_ = 0;
    bool isLeft_ = false; // nothing more comes in: the client has closed its end, or the line is to break
    bool closing_ = false;
    bool ended_ = false;
    bool isDead_ = false;
};

} // namespace server
