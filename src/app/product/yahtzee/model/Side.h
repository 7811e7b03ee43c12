#pragma once

#include "app/product/yahtzee/model/ScoreSheet.h"

namespace yahtzee {

/// A player's side of the match: the score sheet, and the dice in this turn.
struct Side {
    static constexpr int kFreeRolls = 3;
    static constexpr int kBoughtRolls = 1;
    /// What a bought roll costs, in diamonds.
    static constexpr int kRollPrice = 4;

    ScoreSheet sheet;
    Dice dice = kNoDice;
    /// The dice that stay at the next roll, by their number from 0 on.
    std::vector<int> held;
    /// Rolls that were used in this turn.
    int usedFreeRolls = 0;
    int boughtRolls = 0;
    bool hasScored = false;

    void startTurn();

    int leftFreeRolls() const { return kFreeRolls - usedFreeRolls; }
    int leftBoughtRolls() const { return kBoughtRolls - boughtRolls; }
    bool hasRolls() const { return !hasScored && (leftFreeRolls() > 0 || leftBoughtRolls() > 0); }
    bool mustBuy() const { return leftFreeRolls() <= 0; }
    bool isHeld(int die) const;
    bool areAllHeld() const { return held.size() == size_t(kDice); }
    void toggle(int die);

    bool mayRoll() const { return hasRolls() && !areAllHeld(); }
    bool mayHold(int die) const { return die >= 0 && die < kDice && hasRolls() && areRolled(dice); }
    bool mayScore(int category) const { return !hasScored && areRolled(dice) && sheet.isOpen(category); }
    /// Whether the player would get points in a category. If there are none to get, and no free rolls are left, they
    /// have to give a category up: then this is true for each that is open.
    bool isWorthScoring(int category) const;
};

} // namespace yahtzee
