#pragma once

#include "app/product/yahtzee/config/YahtzeeConfigHelp.h"

#include <vector>

namespace yahtzee {

struct Account;

/// The campaign's season, as the account has it now: a road whose steps are reached by points, each with a prize.
class Season {
public:
    explicit Season(const Account& account);

    struct Step {
        int score;
        ItemId prize;
        int count;
        bool isReached;
        bool isTaken;
    };
    /// From the first one on. Some servers have no season.
    const std::vector<Step>& steps() const { return steps_; }
    /// The first prize that waits for the player; else the one that he gets next, or the last one.
    size_t next() const;

    /// Until it ends.
    static long long secondsLeft();

private:
    std::vector<Step> steps_;
};

/// In the language that runs.
const std::string& nameOfRealm(int realm);

} // namespace yahtzee
