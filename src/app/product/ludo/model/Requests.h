#pragma once

#include "app/GameEntryArgs.h"
#include "app/utils/network/HttpRequest.h"

namespace ludo {

/// Requests to the web server that only Ludo makes: see HttpRequest.
struct Requests {
    using Callback = HttpRequest::Callback;

    static constexpr int kOpenChest = 1004;
    static constexpr int kCreateTeam = 1007;
    static constexpr int kJoinTeam = 1008;
    static constexpr int kBuyBooster = 1018;

    using Team = std::function<void(const GameEntryArgs&)>;
    static void createTeam(long long ante, int playModel, Team callback);
    static void joinTeam(long long teamId, Team callback, Callback otherwise, Callback shortage);

    static void openChest(HttpRequest::Result callback, Callback otherwise = nullptr);
    static void buyBooster(int booster, Callback callback = nullptr, Http::Answered whenOver = nullptr);
};

} // namespace ludo
