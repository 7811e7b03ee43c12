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
    /// All steps, the first one first. Empty if the server has no season.
    const std::vector<Step>& steps() const { return steps_; }
    /// The index of the step to show first: the first whose prize waits for the player. If none waits, the next one to
    /// reach; if all are reached, the last one.
    size_t next() const;

    /// Seconds until the season ends; 0 or less once it is over.
    static long long secondsLeft();

private:
    std::vector<Step> steps_;
};

const std::string& nameOfRealm(int realm);

} // namespace yahtzee
