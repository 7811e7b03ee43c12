#pragma once

#include "app/product/baloot/model/RoomMessages.h"
#include "app/utils/models/SharedQuestions.h"

/// The messages that the player sends to the server: `room->ask(baloot::AskBid{baloot::Sun})`.
namespace baloot {

struct AskBid {
    static constexpr int command = 6;
    static constexpr int answers[] = {BidMade::command};
    int bid = 0;

    auto entries() { return std::tie(bid); }
};

struct AskSuit {
    static constexpr int command = 9;
    static constexpr int answers[] = {ContractMade::command};
    int suit = 0;

    auto entries() { return std::tie(suit); }
};

struct AskDouble {
    static constexpr int command = 12;
    static constexpr int answers[] = {Doubled::command};
    int level = 0;
    int mode = 0;

    json write() const { return level ? json{level, mode} : json{0}; }
    static AskDouble read(const json& data) { return {int(toInteger(data, 0)), int(toInteger(data, 1))}; }
};

struct AskProjects {
    static constexpr int command = 16;
    Projects projects;

    auto entries() { return std::tie(projects); }
};

struct AskCard {
    static constexpr int command = 18;
    static constexpr int answers[] = {CardPlayed::command};
    int card = 0;

    auto entries() { return std::tie(card); }
};

/// The farewell, except in tournaments. Also ends the search for players.
using AskLeave = PlainMessage<21>;

using AskGift = GiftQuestion<33>;
struct AskAutoPlay : AutoPlayQuestion<37> {
    static constexpr int answers[] = {OnlineState::command};
};

/// The command of the login to a tournament's table. The answer has the same command.
constexpr int kTournamentLogin = 110;

using AskLeaveTournament = PlainMessage<119>;

} // namespace baloot
