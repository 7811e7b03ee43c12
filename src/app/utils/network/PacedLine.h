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
    // When the server was last asked for an answer, by the stage's clock; -1 before that
    double askedAt_ = -1;
};
