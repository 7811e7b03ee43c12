#pragma once

#include "app/product/yahtzee/model/Referee.h"

namespace server {

/// Plays the dice game for pets, for made-up players, and for people who have fallen asleep.
class DicePlayer {
public:
    static constexpr int kBest = 5;
    /// The lower the skill, the more often the wrong dice are held, or a random box is chosen. With `kBest`, that never
    /// happens.
    explicit DicePlayer(int skill = kBest) : skill_(skill) {}

    /// Throws all five dice.
    static yahtzee::Dice throwDice();
    /// Uses up the free rolls. After each one it holds the dice that show the most frequent face.
    void rollAll(yahtzee::Referee& referee) const;
    /// The open box for which the dice bring most.
    int choose(const yahtzee::Side& side) const;

private:
    bool errs() const;

    int skill_;
};

} // namespace server
