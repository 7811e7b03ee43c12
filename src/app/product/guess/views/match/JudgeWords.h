#pragma once

#include "app/product/guess/model/GameUser.h"
#include "app/utils/views/party/JudgeChat.h"

namespace guess {

/// The words for a line of the judge. Null when there are none, or when the line is about somebody who is not here.
JudgeChat::Words judgeWords(const GameUser& room, const JudgeLine& line);
JudgeChat::Words rankingWords(const GameUser& room, const Ranking& ranking);

/// Codes of the judge's lines: those that the client can make by itself, and ChooseNow, which only the server sends.
enum JudgeCode {
    Welcome = 1,
    Comeback = kBackLine,
    NewAudience = 8,
    AllReady = 9,
    EggThrown = 10,
    Hurry = 12,
    Flower = 13,
    Missed = 14,
    ChooseNow = 15,
    // No server sends these
    LastMissed = 1001,
    TurnOver = 1002,
    GameOver = 1003,
    GoldChanged = 1004,
    GuessedByNobody = 1005,
    GuessedByAll = 1006,
    RightWatching = 1007 // the player, who only looks on, has found the word
};

} // namespace guess
