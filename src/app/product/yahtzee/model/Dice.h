#pragma once

#include <array>
#include <cstddef>

namespace yahtzee {

constexpr int kDice = 5;
constexpr int kNotRolled = -1;

/// The faces of all dice, 1 to 6; kNotRolled before the first roll.
using Dice = std::array<int, kDice>;
constexpr Dice kNoDice{kNotRolled, kNotRolled, kNotRolled, kNotRolled, kNotRolled};

bool areRolled(const Dice& dice);
bool isFiveOfAKind(const Dice& dice);

} // namespace yahtzee
