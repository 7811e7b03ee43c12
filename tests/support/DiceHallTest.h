/*
 * Brings the player whom HallTest logs in to the dice game's hall.
 */
#pragma once

#include "tests/support/HallTest.h"

class DiceHallTest : public HallTest {
protected:
    DiceHallTest() : HallTest(GAME_YAHTZEE_ID) {}

    void enterHall()
    {
        app->enterHall({});
        advance(1);
    }
};
