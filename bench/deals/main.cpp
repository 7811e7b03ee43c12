#include "tests/support/BalootDeal.h"

#include <cstdio>
#include <cstdlib>

namespace {

constexpr int kDeals = 10000;

struct Count {
    int deals = 0, hokom = 0, kaboot = 0, failed = 0, doubled = 0, games = 0;
};

void addDeal(const baloot::Referee& referee, Count& count)
{
    const baloot::Referee::Contract& contract = referee.getContract();
    const auto& results = referee.getResults();
    const size_t buyers = size_t(baloot::Referee::teamOf(contract.buyer));
    ++count.deals;
    count.hokom += !contract.isSun();
    count.kaboot += !results[0].tricks || !results[1].tricks;
    count.failed += results[buyers].score - results[buyers].balootPoints / 10 == 0;
    count.doubled += contract.level != baloot::NotDoubled;
    count.games += referee.getWinner() >= 0;
}

} // namespace

/// Lets made-up players play Baloot, and throws when one breaks a rule. The argument: the least number of deals to play
/// with each kind of auction.
int main(int count, char** words)
{
    const int deals = count > 1 ? std::atoi(words[1]) : kDeals;
    for (auto auction : {baloot::Referee::Auction::Full, baloot::Referee::Auction::SuitsOnly}) {
        Count all;
        while (all.deals < deals)
            for (baloot::Referee referee(auction); referee.getWinner() < 0;) {
                BalootDeal(referee).play(); // throws when the points do not add up
                addDeal(referee, all);
            }
        printf("%s: %d deals in %d games; %d in Hokom, %d doubled, %d lost by the buyers, %d with all tricks on one "
               "side\n",
               auction == baloot::Referee::Auction::Full ? "Baloot" : "Tournaments", all.deals, all.games, all.hokom,
               all.doubled, all.failed, all.kaboot);
    }
}
