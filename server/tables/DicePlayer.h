#pragma once

#include "app/product/yahtzee/model/Referee.h"

namespace server {

/// Plays the dice game for who cannot do so himself.
class DicePlayer {
public:
    static constexpr int kBest = 5;
    /// The lower the skill, the more often he does just anything.
    explicit DicePlayer(int skill = kBest) : skill_(skill) {}

    /// All five.
    static yahtzee::Dice throwDice();
    /// Rolls until there is nothing to gain, and keeps the most frequent face.
    void rollAll(yahtzee::Referee& referee) const;
    /// The open box for which the dice bring most.
    int choose(const yahtzee::Side& side) const;

private:
    bool errs() const;

    int skill_;
};

} // namespace server
