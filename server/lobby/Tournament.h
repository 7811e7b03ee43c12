#pragma once

#include "app/product/baloot/model/Referee.h"
#include "server/lobby/Account.h"

#include <deque>
#include <map>
#include <set>
#include <vector>

namespace server {

/// The scores of one of Baloot's tournaments.
class Tournament {
public:
    struct Row {
        long long playerId;
        long long score;
        /// The rank. Equal scores share one.
        int place;
    };

    explicit Tournament(const std::deque<Account>& accounts);

    /// Notes that a player sits at one of the server's tables. Only that table counts for the player from now on.
    void seat(long long playerId);
    bool isSeated(long long playerId) const { return seated_.count(playerId) > 0; }
    void addScore(long long playerId, int score) { scores_[playerId] += score; }
    long long scoreOf(long long playerId) const;
    /// Lets the made-up players without a seat at the server's tables play among themselves, until they have played
    /// `deals` deals in all.
    void playElsewhere(int deals);

    /// The scores of all players, the best first.
    std::vector<Row> standings() const;
    /// The gold for a rank, as the client's hall promises it.
    static long long prizeFor(int place);

private:
    struct Elsewhere {
        std::vector<long long> players;
        baloot::Referee referee{baloot::Referee::Auction::SuitsOnly};
    };

    std::vector<Elsewhere> elsewhere_;
    int dealsElsewhere_ = 0;
    std::set<long long> seated_;
    std::map<long long, long long> scores_;
};

} // namespace server
