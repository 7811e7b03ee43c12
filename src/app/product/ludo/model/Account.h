#pragma once

#include "app/utils/models/GameAccount.h"

#include <optional>

namespace ludo {

/// The player's account in Ludo: `app->userData->of<ludo::Account>()`.
struct Account : GameAccountOf<Account> {
    static std::vector<Field> fields()
    {
        return {
            always("player2_win_num", &Account::wonByTwo),  always("player2_fail_num", &Account::lostByTwo),
            always("player4_win_num", &Account::wonByFour), always("player4_fail_num", &Account::lostByFour),
            always("team_win_num", &Account::wonInTeams),   always("team_fail_num", &Account::lostInTeams),
            always("win_streak", &Account::winsInARow),
        };
    }

    bool hasPlayed() const { return wonByTwo + lostByTwo + wonByFour + lostByFour + wonInTeams + lostInTeams > 0; }

    int wonByTwo = 0, lostByTwo = 0;
    int wonByFour = 0, lostByFour = 0;
    int wonInTeams = 0, lostInTeams = 0;
    Entries::Within<0, 1000000> winsInARow;

    /// Whether the hall has already asked the host app to remind the player of the league, or found that no league
    /// runs.
    bool isLeagueAnnounced = false;
    /// A purchase that got no answer, until the client knows whether it has worked.
    struct Doubt {
        int booster;
        long long endBefore; // when the player's booster ended before the purchase, by the server's clock
    };
    std::optional<Doubt> boosterInDoubt;
    /// The kind of match that was played last.
    int lastHall = 1;
};

} // namespace ludo
