#pragma once

#include "app/utils/network/ServerLine.h"

/// The line of Ludo, Baloot and the spy game. Messages go out and reach the room at a steady pace, one after the other.
class PacedLine : public ServerLine {
public:
    PacedLine();

private:
    void onStep() override;
    void onHeartbeat() override;

    bool sendsNext_ = true;
    bool isAsked_ = false;
    double askedAt_ = 0;
};
