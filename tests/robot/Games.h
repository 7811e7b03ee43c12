#pragma once

#include "engine/scene/Node.h"
#include "server/tables/Table.h"

#include <vector>

namespace robot {

/// What the robot has to know of a game: a row in Games.cpp. When it is the player's turn, the server's table says.
struct PlayedGame {
    int id;
    /// What the player's client tells the table of a gift.
    int giftCommand;
    /// What buttons are called that lead to a match, or what they lie in.
    std::vector<const char*> ways;
    /// Whether the player's turn needs this button: those light up when it comes.
    bool (*isForTurn)(const Node& button);
    /// What he could write now, unless anything will do.
    std::string (*words)(server::Table& table, long long playerId) = nullptr;

    static const PlayedGame& current();
    bool leadsOn(const Node& button) const;
};

} // namespace robot
