#pragma once

#include "app/utils/network/MessageSocket.h"
#include "app/utils/network/RoomLine.h"

#include <deque>
#include <optional>

/// What all lines to game servers share: how they connect, and the messages that wait at either end. Subclasses decide
/// when messages go out and reach the room, and how silence is noticed.
class ServerLine : public RoomLine, public Trackable {
public:
    ~ServerLine() override;

    void connect(const std::string& host, int port) override;
    bool isConnected() const override { return socket_.isConnected(); }
    bool isOpen() const override { return isConnected() && !loginWait_.running(); }
    double lastAnswerTime() const override { return lastAnswerTime_; }
    double silence() const override;
    void send(int command, json data, AfterLoss afterLoss = Drop, Haste haste = Soon) override;
    int beat(Haste haste = Soon) override;
    bool isAnswered(int beat) const override { return beat <= answered_; }
    void hold(std::set<int> butFor = {TcpFrame::Login}) override { allowedWhileHeld_ = std::move(butFor); }
    void release() override { allowedWhileHeld_.reset(); }
    bool reconnect() override;
    void check(std::function<void()> isGone) override;
    void pause() override;
    void close() override;

protected:
    /// Seconds between steps, between heartbeats, and from a lost connection to the next attempt.
    struct Tempo {
        float step;
        float heartbeat;
        float retry;
    };
    explicit ServerLine(Tempo tempo);

    // ---- For subclasses to define

    virtual void onStep() = 0;
    virtual void onHeartbeat() = 0;
    virtual void onArrival() {}
    /// The data of a heartbeat.
    virtual json pulse() const { return json::object(); }

    // ---- For subclasses to use

    struct Outgoing {
        TcpFrame frame;
        AfterLoss afterLoss;
        bool isPartOfLogin; // also true for messages from before the login, which go out after it
    };
    std::deque<Outgoing> waiting_;
    void sendOut(const TcpFrame& frame, bool isPartOfLogin);
    bool isLoggingIn() const { return isLoggingIn_; }

    /// Hands the next message to the room.
    bool deliverNext();
    void deliverAll();

    void drop(const std::string& why) { socket_.drop(why); }

    const Tempo tempo_;
    // When a message was last sent and received, by the stage's clock
    double lastSent_ = 0;
    double lastHeard_ = 0;

private:
    struct Server {
        std::string host;
        int port;
    };

    void open();
    void call(const std::string& host);
    void stop();
    void receive(const TcpFrame& frame);
    void onConnected();
    void onLoginUnanswered();
    void onOpen();
    void noteAnswer();
    void sayDown();
    void pump();
    void onLost();

    std::optional<Server> server_;
    MessageSocket socket_;
    OwnTimer step_;
    double lastStep_ = 0; // when pump() last ran, by the stage's clock
    double calledAt_ = 0; // when the line last began to connect or to log in, by the stage's clock
    double lastAnswerTime_ = 0;
    OwnTimer heartbeat_;
    OwnTimer retry_;
    OwnTimer check_;
    OwnTimer loginWait_; // runs until the server has answered the login
    int loginWaits_ = 0;
    int attempt_ = 0;
    std::deque<TcpFrame> received_;
    size_t backlog_ = 0; // bytes received since the queue was empty
    std::optional<std::set<int>> allowedWhileHeld_;
    double heartbeatSent_ = 0;     // when the last heartbeat was sent, by the machine's clock
    int beats_ = 0, answered_ = 0; // the numbers of the last heartbeat, and of the last that counts as answered
    bool isLoggingIn_ = false;
    bool isDown_ = false;
};
