#pragma once

#include "app/product/baloot/model/TournamentWatcher.h"
#include "app/utils/models/GameAccount.h"

namespace baloot {

/// What the player has in Baloot: `app->userData->of<baloot::Account>()`.
struct Account : GameAccountOf<Account> {
    static std::vector<Field> fields();

    int won = 0, lost = 0;

    /// How many play in a hall.
    int playersIn(int hall) const;
    json hallPlayers; // NEW_HALL_PLAYERS

    // ---- His tournament

    const json& getMatchInfo() const { return matchInfo_; }
    /// A field of it as a number; 0 when there is none.
    long long getMatchInfo(const char* field) const { return toInteger(matchInfo_, field); }
    void setMatchInfo(const json& matchInfo); // NEW_MATCH_INFO
    long long matchId() const { return getMatchInfo("match_id"); }
    /// Until it starts; 0 when it has, or when there is none.
    long long secondsToMatch() const;
    void remindOfMatch() const;
    std::unique_ptr<TournamentWatcher> watcher;
    /// The best of the last one.
    json champions; // NEW_CHAMPIONS

    // ---- Events

    static constexpr const char* NEW_HALL_PLAYERS = "baloot_update_hall_player_num";
    static constexpr const char* NEW_MATCH_INFO = "baloot_update_match_info";
    static constexpr const char* NEW_CHAMPIONS = "baloot_last_match_ranking";

private:
    json matchInfo_;
};

} // namespace baloot
