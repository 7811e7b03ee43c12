#include "server/tables/DicePlayer.h"

#include "engine/base/Random.h"

#include <algorithm>

namespace server {

namespace {

int mostFrequentFace(const yahtzee::Dice& dice)
{
    auto rank = [&](int face) { return std::pair(std::count(dice.begin(), dice.end(), face), face); };
    return *std::max_element(dice.begin(), dice.end(), [&](int a, int b) { return rank(a) < rank(b); });
}

} // namespace

yahtzee::Dice DicePlayer::throwDice()
{
    yahtzee::Dice dice;
    for (int& face : dice)
        face = Random::whole(1, 6);
    return dice;
}

bool DicePlayer::errs() const
{
    return Random::whole(1, 2 * kBest) <= kBest - skill_;
}

void DicePlayer::rollAll(yahtzee::Referee& referee) const
{
    while (referee.mayRoll() && !referee.getHolder().mustBuy()) {
        referee.roll(throwDice());
        const yahtzee::Dice dice = referee.getHolder().dice;
        const int kept = mostFrequentFace(dice);
        if (!referee.getHolder().sheet.fivesOfAKind.empty() && std::count(dice.begin(), dice.end(), kept) == 4)
            return;
        for (int die = 0; die < yahtzee::kDice; ++die) {
            const bool keeps = (dice[size_t(die)] == kept) != errs();
            if (keeps != referee.getHolder().isHeld(die))
                referee.toggle(die);
        }
    }
}

int DicePlayer::choose(const yahtzee::Side& side) const
{
    std::vector<int> open;
    for (int category = yahtzee::Ones; category <= yahtzee::Chance; ++category)
        if (side.sheet.isOpen(category))
            open.push_back(category);
    if (errs())
        return Random::oneOf(open);
    return *std::max_element(open.begin(), open.end(), [&](int a, int b) {
        return side.sheet.getWorth(a, side.dice) < side.sheet.getWorth(b, side.dice);
    });
}

} // namespace server
