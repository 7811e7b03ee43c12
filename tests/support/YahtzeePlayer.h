#pragma once

#include "app/product/yahtzee/model/GameUser.h"
#include "app/product/yahtzee/model/Questions.h"
#include "engine/base/Random.h"

/// Plays the dice game without a screen: in the player's turn, holds, rolls and scores at random.
class YahtzeePlayer {
public:
    explicit YahtzeePlayer(yahtzee::GameUser& room) : room_(room) {}

    void act()
    {
        using namespace yahtzee;
        if (room_.room_state == 0 && room_.creatorId == room_.playerId && room_.getOpponent() && Random::onceIn(20))
            room_.ask(AskStart{});
        if (!room_.mayAct())
            return;
        const PlayerInfo& me = *room_.getMyInfo();
        const int die = Random::whole(0, kDice - 1);
        if (me.mayHold(die) && Random::onceIn(2))
            room_.toggle(die);
        else if (me.mayRoll() && (!areRolled(me.dice) || Random::onceIn(me.mustBuy() ? 10 : 2)))
            room_.askRoll();
        else if (const int category = Random::whole(Ones, Chance); me.mayScore(category))
            room_.askScore(category);
    }

private:
    yahtzee::GameUser& room_;
};
