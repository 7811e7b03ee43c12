#include "app/product/yahtzee/model/Side.h"

#include <algorithm>

namespace yahtzee {

void Side::startTurn()
{
    dice = kNoDice;
    held.clear();
    usedFreeRolls = boughtRolls = 0;
    hasScored = false;
}

bool Side::isHeld(int die) const
{
    return std::find(held.begin(), held.end(), die) != held.end();
}

void Side::toggle(int die)
{
    const auto found = std::find(held.begin(), held.end(), die);
    if (found == held.end())
        held.push_back(die);
    else
        held.erase(found);
}

bool Side::isWorthScoring(int category) const
{
    const auto brings = [this](int each) {
        return mayScore(each) && (sheet.isJoker(dice) || sheet.getWorth(each, dice) > 0);
    };
    for (int each = Ones; each <= Chance; ++each)
        if (brings(each))
            return brings(category);
    return mayScore(category) && mustBuy();
}

} // namespace yahtzee
