#pragma once

#include "app/product/baloot/model/TournamentWatcher.h"
#include "app/utils/models/GameAccount.h"

namespace baloot {

/// The player's account in Baloot: `app->userData->of<baloot::Account>()`.
struct Account : GameAccountOf<Account> {
    static std::vector<Field> fields();

    int won = 0, lost = 0;

    int playersIn(int hall) const;
    json hallPlayers; // key: the hall's number; a change raises NEW_HALL_PLAYERS

    const json& getMatchInfo() const { return matchInfo_; }
    long long getMatchInfo(const char* field) const { return toInteger(matchInfo_, field); }
    void setMatchInfo(const json& matchInfo); // raises NEW_MATCH_INFO
    long long matchId() const { return getMatchInfo("match_id"); }
    /// The seconds until the tournament begins; 0 when it has begun, or when there is none.
    long long secondsToMatch() const;
    void remindOfMatch() const;
    std::unique_ptr<TournamentWatcher> watcher;
    /// The best players of the last tournament.
    json champions; // a change raises NEW_CHAMPIONS

    static constexpr const char* NEW_HALL_PLAYERS = "baloot_update_hall_player_num";
    static constexpr const char* NEW_MATCH_INFO = "baloot_update_match_info";
    static constexpr const char* NEW_CHAMPIONS = "baloot_last_match_ranking";

private:
    json matchInfo_;
};

} // namespace baloot
