#pragma once

#include "app/utils/views/lobby/Face.h"

#include <nlohmann/json.hpp>

namespace yahtzee {

/// The player or a friend of his on the season's road.
struct RoadPlayer {
    long long playerId = 0;
    std::string name, icon, country;
    int score = 0;
    /// Among all of them, from 1.
    int place = 0;

    bool isMe() const;
};
/// The one with the most points first.
std::vector<RoadPlayer> rankPlayers(const nlohmann::json& players);

/// Fills a row of the road's rankings. The face waits in `faces`.
void showPlayer(Node& row, const RoadPlayer& player, std::vector<WaitingFace>& faces);

} // namespace yahtzee
