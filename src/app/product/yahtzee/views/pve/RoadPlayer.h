#pragma once

#include "app/utils/views/lobby/Face.h"

#include <nlohmann/json.hpp>

namespace yahtzee {

/// The player or a friend, on the season's road.
struct RoadPlayer {
    long long playerId = 0;
    std::string name, icon, country;
    int score = 0;
    /// The rank among the player and all friends, from 1 on.
    int place = 0;

    bool isMe() const;
};
std::vector<RoadPlayer> rankPlayers(const nlohmann::json& players);

/// Fills a row of the road's rankings, except for the face. Adds the face to `faces`, for showFaces() to show.
void showPlayer(Node& row, const RoadPlayer& player, std::vector<WaitingFace>& faces);

} // namespace yahtzee
