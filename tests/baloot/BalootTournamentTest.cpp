#include "server/lobby/People.h"
#include "server/lobby/Tournament.h"

#include <algorithm>
#include <gtest/gtest.h>

namespace server {

namespace {

TEST(BalootTournamentTest, WhoPlaysAtATableIsRankedAmongTheOthers)
{
    constexpr int kDeals = 4, kPlayer = 1;
    const std::vector<Account> people = makePeople();
    Tournament tournament({people.begin(), people.end()});
    const long long partner = people[5].playerId;
    for (long long playerId : {(long long)kPlayer, partner})
        tournament.seat(playerId);
    tournament.playElsewhere(kDeals);
    EXPECT_EQ(tournament.scoreOf(partner), 0) << "at a table only its own results count";
    const auto before = tournament.standings();
    EXPECT_EQ(before.size(), people.size() + 1);
    EXPECT_GT(before.front().score, 0);

    for (long long playerId : {(long long)kPlayer, partner})
        tournament.addScore(playerId, int(before.front().score) + 1);
    tournament.playElsewhere(kDeals); // the other tables have played these deals already
    const auto after = tournament.standings();
    EXPECT_EQ(after[0].place, 1);
    EXPECT_EQ(after[1].place, 1) << "both partners";
    EXPECT_EQ(after[2].place, 3);
    EXPECT_EQ(after[2].score, before.front().score);
}

TEST(BalootTournamentTest, ThePrizesAreThoseOfTheHall)
{
    std::vector<long long> prizes;
    for (int place = 1; place <= 11; ++place)
        prizes.push_back(Tournament::prizeFor(place));
    EXPECT_EQ(prizes, (std::vector<long long>{50000, 20000, 10000, 500, 500, 500, 100, 100, 100, 100, 0}));
}

} // namespace

} // namespace server
