#pragma once

#include "app/utils/network/ServerLine.h"

/// The line of the dice game and of draw-and-guess. Each message reaches the room as soon as it arrives. What the room
/// sends goes out at once, or in one batch with what else comes up within 0.2 s.
class DirectLine : public ServerLine {
public:
    struct Pulse {
        /// Seconds between heartbeats.
        float seconds;
        /// Seconds without a message after which the line is taken for dead.
        float silence;
        json data = json::object();
    };
    explicit DirectLine(Pulse pulse);

    void send(int command, json data, AfterLoss afterLoss = Drop, Haste haste = Soon) override;

private:
    void onStep() override;
    void sendWaiting();
    void onHeartbeat() override;
    void onArrival() override { deliverAll(); }
    json pulse() const override { return pulse_.data; }

    const Pulse pulse_;
};
