/*
 * Takes the place of a room's connection: it claims to be connected, and turns what is sent into
 * lines of text in the caller's list.
 */
#pragma once

#include "app/utils/network/RoomLine.h"

#include <string>
#include <vector>

using Lines = std::vector<std::string>;

/// Notes what the client sends, except for heartbeats, and never answers.
class SilentLine : public RoomLine {
public:
    explicit SilentLine(Lines& asked) : asked_(asked) {}

    void connect(const std::string&, int) override {}
    bool isConnected() const override { return true; }
    void send(int command, json data, AfterLoss, Haste) override
    {
        if (command != TcpFrame::Heartbeat)
            asked_.push_back(std::to_string(command) + " " + data.dump());
    }
    bool isAnswered(int) const override { return false; }
    void hold(std::set<int>) override {}
    void release() override {}
    bool reconnect() override
    {
        // Runs the login at once, as there is no connection to wait for.
        logIn_();
        return true;
    }
    void pause() override {}
    void close() override {}

private:
    // Belongs to the caller, and has to outlive this object.
    Lines& asked_;
};
