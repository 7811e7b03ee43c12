#pragma once

#include "app/product/yahtzee/model/Referee.h"

namespace server {

/// Plays the dice game for pets, for made-up players, and for people who have fallen asleep.
class DicePlayer {
public:
    static constexpr int kBest = 5;
    /// The lower the skill, the more often the choice is random.
    explicit DicePlayer(int skill = kBest) : skill_(skill) {}

    /// Throws all five dice.
    static yahtzee::Dice throwDice();
    /// Rolls as often as it is free, and keeps the most frequent face each time.
    void rollAll(yahtzee::Referee& referee) const;
    /// The open box for which the dice bring most.
    int choose(const yahtzee::Side& side) const;

private:
    bool errs() const;

    int skill_;
};

} // namespace server
