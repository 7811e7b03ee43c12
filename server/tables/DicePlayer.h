#pragma once

#include "app/product/yahtzee/model/Referee.h"

namespace server {

/// Plays the dice game for pets, for made-up players, and for people who have fallen asleep.
class DicePlayer {
public:
    static constexpr int kBest = 5;
    /// The lower the skill, the more often the wrong dice are held, or a random box is chosen.
    explicit DicePlayer(int skill = kBest) : skill_(skill) {}

    static yahtzee::Dice throwDice();
    /// Rolls until the free rolls are used up. After a five of a kind, four are enough: whoever plays against a second
    /// or third one believes that the dice are loaded.
    void rollAll(yahtzee::Referee& referee) const;
    /// Returns the open box in which the dice bring the most points.
    int choose(const yahtzee::Side& side) const;

private:
    bool errs() const;

    int skill_;
};

} // namespace server
