#pragma once

#include "app/utils/network/HttpRequest.h"

namespace baloot {

/// What Baloot alone asks the web server: see HttpRequest.
struct Requests {
    // By their numbers
    static constexpr int kSignUp = 1035;
    static constexpr int kGetMatchRanking = 1050; // matchId
    static constexpr int kCountPlayers = 1053;

    /// For the next tournament.
    static void signUp();
    /// Who has done best, and the champions of last time: in one tournament, and in all of this week.
    using Ranking = std::function<void(const nlohmann::json& ranking, const nlohmann::json& lastRanking)>;
    static void getMatchRanking(long long matchId, Ranking callback, HttpRequest::Callback otherwise);
    static void getWeeklyRanking(Ranking callback, HttpRequest::Callback otherwise);
    /// How many play in each hall.
    static void countPlayers();
};

} // namespace baloot
