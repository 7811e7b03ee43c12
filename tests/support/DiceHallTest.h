#pragma once

#include "tests/support/HallTest.h"

/// A player who can go to the hall of the dice game.
class DiceHallTest : public HallTest {
protected:
    DiceHallTest() : HallTest(GAME_YAHTZEE_ID) {}

    void enterHall()
    {
        app->enterHall({});
        advance(1);
    }
};
