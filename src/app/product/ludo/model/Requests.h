#pragma once

#include "app/GameEntryArgs.h"
#include "app/utils/network/HttpRequest.h"

namespace ludo {

/// What Ludo alone asks the web server: see HttpRequest.
struct Requests {
    using Callback = HttpRequest::Callback;

    // By their numbers
    static constexpr int kOpenChest = 1004;
    static constexpr int kCreateTeam = 1007; // playerId, hid, ante, play_model
    static constexpr int kJoinTeam = 1008;   // playerId, teamId
    static constexpr int kBuyBooster = 1018; // shopType, itemId

    /// The caller opens the team's room with what it gets.
    using Team = std::function<void(const GameEntryArgs&)>;
    static void createTeam(long long ante, int playModel, Team callback);
    static void joinTeam(long long teamId, Team callback, Callback otherwise, Callback shortage);

    /// The gift for who stays.
    static void openChest(HttpRequest::Result callback, Callback otherwise = nullptr);
    static void buyBooster(int booster, Callback callback = nullptr);
};

} // namespace ludo
