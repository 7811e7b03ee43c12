#pragma once

#include "app/utils/network/HttpRequest.h"

namespace baloot {

/// Requests to the web server that only Baloot makes: see HttpRequest.
struct Requests {
    static constexpr int kSignUp = 1035;
    static constexpr int kGetMatchRanking = 1050;
    static constexpr int kCountPlayers = 1053;

    /// Signs the player up for the next tournament.
    static void signUp();
    /// Called with the ranking of a tournament, or of this week, and with the best players of the last tournament.
    using Ranking = std::function<void(const nlohmann::json& ranking, const nlohmann::json& lastRanking)>;
    static void getMatchRanking(long long matchId, Ranking callback, HttpRequest::Callback otherwise);
    static void getWeeklyRanking(Ranking callback, HttpRequest::Callback otherwise);
    /// Reads how many people play in each of the hall's rooms.
    static void countPlayers();
};

} // namespace baloot
