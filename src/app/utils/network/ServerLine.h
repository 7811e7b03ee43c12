#pragma once

#include "app/utils/network/MessageSocket.h"
#include "app/utils/network/RoomLine.h"

#include <deque>
#include <optional>

/// What the lines to game servers have in common: how they come and go, and what waits at either end. When messages
/// leave and reach the room, and how silence is noticed, is up to each. While a line is down, the player sees a notice:
/// until the server has answered his login, be it with a no.
class ServerLine : public RoomLine, public Trackable {
public:
    ~ServerLine() override;

    void connect(const std::string& host, int port) override;
    bool isConnected() const override { return socket_.isConnected(); }
    bool isStanding() const override { return isConnected() && isStanding_; }
    double usualAnswer() const override { return usualAnswer_; }
    void send(int command, json data, AfterLoss afterLoss = Drop, Haste haste = Soon) override;
    int beat(Haste haste = Soon) override;
    bool isAnswered(int beat) const override { return beat <= answered_; }
    void hold(std::set<int> butFor = {TcpFrame::Login}) override { heard_ = std::move(butFor); }
    void release() override { heard_.reset(); }
    bool reconnect() override;
    void check(std::function<void()> isGone) override;
    void pause() override;
    void close() override;

protected:
    /// In seconds. The steps and heartbeats come round while the connection stands.
    struct Tempo {
        float step;
        float heartbeat;
        float retry;
    };
    explicit ServerLine(Tempo tempo);

    // ---- What each decides

    virtual void onStep() = 0;
    virtual void onHeartbeat() = 0;
    /// A message has arrived, and waits.
    virtual void onArrival() {}
    /// What a heartbeat holds.
    virtual json pulse() const { return json::object(); }

    // ---- What it has for that

    struct Outgoing {
        TcpFrame frame;
        AfterLoss afterLoss;
        bool isLogin; // or follows it, since it was said before
    };
    /// The oldest first.
    std::deque<Outgoing> waiting_;
    void sendOut(const TcpFrame& frame, bool isLogin);
    bool isLoggingIn() const { return isLoggingIn_; }

    /// Hands one message to the room. False when none may pass.
    bool deliverNext();
    void deliverAll();

    /// Takes the connection for lost. `why` is for the log.
    void drop(const std::string& why) { socket_.drop(why); }

    const Tempo tempo_;
    // By the time of the stage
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
    void onSilence();
    void onStanding();
    void noteAnswer();
    void sayDown();
    void pump();
    void onLost();

    std::optional<Server> server_;
    MessageSocket socket_;
    OwnTimer step_;
    double lastStep_ = 0; // by the time of the stage, as these two
    double calledAt_ = 0; // for a connection, and then to be let in
    double usualAnswer_ = 0;
    OwnTimer heartbeat_;
    OwnTimer retry_;
    OwnTimer check_;
    OwnTimer silence_; // since it is connected
    int silences_ = 0;
    int attempt_ = 0;
    std::deque<TcpFrame> received_;
    size_t backlog_ = 0; // since `received_` was last empty
    std::optional<std::set<int>> heard_;
    double heartbeatSent_ = 0;     // by the machine's clock
    int beats_ = 0, answered_ = 0; // each is answered once, and in order
    bool isLoggingIn_ = false;
    bool isDown_ = false;
    bool isStanding_ = false;
};
