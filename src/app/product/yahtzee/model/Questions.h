#pragma once

#include "app/product/yahtzee/model/RoomMessages.h"

/// What the player asks of the game server.
namespace yahtzee {

/// Rolls the dice that are not held. Once the free rolls are used, this costs diamonds.
struct AskRoll : PlainMessage<3> {
    static constexpr int answers[] = {Roll::command, OwnScore::command};
};
/// Holds a die, or lets go of it.
struct AskHold {
    static constexpr int command = 5;
    static constexpr int answers[] = {Holds::command};
    int die = 0; // the die's number, from 0 on

    auto entries() { return std::tie(die); }
};
struct AskScore {
    static constexpr int command = 7;
    static constexpr int answers[] = {OwnScore::command};
    int category = 0;

    auto entries() { return std::tie(category); }
};
using AskAutoPlay = AutoPlayQuestion<13>;
/// Begins the match of a friends' room.
struct AskStart : PlainMessage<26> {
    static constexpr int answers[] = {GameStart::command};
};
using AskGift = GiftQuestion<35>;
struct AskLeave : PlainMessage<41> {
    static constexpr auto haste = RoomLine::AtOnce;
};
struct AskSearchEnd : PlainMessage<43> {
    static constexpr auto haste = RoomLine::AtOnce;
};

} // namespace yahtzee
