#pragma once

#include "app/product/baloot/model/Referee.h"
#include "server/lobby/Account.h"

#include <deque>
#include <map>
#include <set>
#include <vector>

namespace server {

/// The scores of one of Baloot's tournaments. Made-up players take part in each: whom no table of the server has seated
/// plays among others like him, and they are always as far as those whom one can see.
class Tournament {
public:
    struct Row {
        long long playerId;
        long long score;
        /// Equal scores share one.
        int place;
    };

    explicit Tournament(const std::deque<Account>& accounts);

    /// He begins at a table, which counts for him from now on.
    void seat(long long playerId);
    bool isSeated(long long playerId) const { return seated_.count(playerId) > 0; }
    void addScore(long long playerId, int score) { scores_[playerId] += score; }
    long long scoreOf(long long playerId) const;
    /// The others play on until they have had so many deals.
    void playElsewhere(int deals);

    /// The best first.
    std::vector<Row> standings() const;
    /// In gold, as the client's hall promises it.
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
