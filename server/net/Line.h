#pragma once

#include "engine/io/TcpSocket.h"
#include "server/net/Trouble.h"

#include <deque>
#include <string>

namespace server {

/// A client's connection, with all the trouble that there is on the way.
class Line {
public:
    /// `late` is the delay of such lines, beside that of all.
    Line(int socket, const Trouble& trouble, double Trouble::*late) : socket_(socket), trouble_(trouble), late_(late) {}

    /// Moves what has come and what goes out. Nobody waits for anybody.
    void advance(double seconds);

    /// What the client has sent. Whoever reads it takes it out.
    std::string received;
    void send(std::string bytes);

    /// Ends the connection when everything is out.
    void close() { closing_ = true; }
    void breakOff() { ended_ = !isDead_; }
    bool ended() const { return ended_; }
    /// Without a word: see Trouble::linesDie.
    bool isDead() const { return isDead_; }

private:
    struct Message {
        double due;
        std::string bytes;
    };

    void receive();
    void hearDue();
    void sendDue();
    void sendPiece();

    TcpSocket socket_;
    const Trouble& trouble_;
    double Trouble::*const late_;
    double time_ = 0;
    std::deque<Message> coming_;
    std::deque<Message> messages_;
    std::string ready_;
    size_t waiting_ = 0; // bytes in both
    size_t receivedCount_ = 0;
    size_t sentCount_ = 0;
    bool isLeft_ = false; // by the client
    bool closing_ = false;
    bool ended_ = false;
    bool isDead_ = false;
};

} // namespace server
