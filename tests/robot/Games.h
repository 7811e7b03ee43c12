#pragma once

#include "engine/scene/Node.h"
#include "server/tables/Table.h"

#include <vector>

namespace robot {

struct PlayedGame {
    int id;
    int giftCommand;
    /// The buttons that lead to a match, by the beginning of their own name or of their parent's.
    std::vector<const char*> ways;
    bool (*isForTurn)(const Node& button);
    /// Returns the word that is to be guessed. The function is null where any text will do.
    std::string (*words)(server::Table& table, long long playerId) = nullptr;
    /// For how many seconds of their turn the player may keep open what they have opened before.
    double pastime = 1;

    static const PlayedGame& current();
    bool leadsOn(const Node& button) const;
};

} // namespace robot
