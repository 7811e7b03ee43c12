#include "app/product/yahtzee/model/ScoreSheet.h"

#include <algorithm>
#include <numeric>

namespace yahtzee {

namespace {

using Counts = std::array<int, 7>;

Counts countFaces(const Dice& dice)
{
    Counts counts{};
    for (int face : dice)
        ++counts[size_t(face)];
    return counts;
}

int longestRun(const Counts& counts)
{
    int longest = 0, run = 0;
    for (int count : counts)
        longest = std::max(longest, run = count ? run + 1 : 0);
    return longest;
}

} // namespace

bool areRolled(const Dice& dice)
{
    return std::all_of(dice.begin(), dice.end(), [](int face) { return face >= 1 && face <= 6; });
}

bool isFiveOfAKind(const Dice& dice)
{
    return areRolled(dice) && std::equal(dice.begin() + 1, dice.end(), dice.begin());
}

int ScoreSheet::getWorth(int category, const Dice& dice) const
{
    if (!areRolled(dice))
        return kOpen;
    const Counts counts = countFaces(dice);
    const int most = *std::max_element(counts.begin(), counts.end());
    const int sum = std::accumulate(dice.begin(), dice.end(), 0);
    switch (category) {
    case ThreeOfAKind: return most >= 3 ? sum : 0;
    case FourOfAKind: return most >= 4 ? sum : 0;
    case FullHouse: return most == kDice || (most == 3 && std::count(counts.begin(), counts.end(), 2)) ? 25 : 0;
    case SmallStraight: return isJoker(dice) || longestRun(counts) >= 4 ? 30 : 0;
    case LargeStraight: return isJoker(dice) || longestRun(counts) >= 5 ? 40 : 0;
    case FiveOfAKind: return most == kDice ? 50 : 0;
    case Chance: return sum;
    default: return category >= Ones && category <= Sixes ? counts[size_t(category)] * category : 0;
    }
}

bool ScoreSheet::fill(int category, const Dice& dice)
{
    if (!isOpen(category) || !areRolled(dice))
        return false;
    const size_t box = size_t(category - 1);
    extras[box] = isJoker(dice) ? kExtra : 0;
    boxes[box] = getWorth(category, dice);
    if (isJoker(dice)) // also true for the first five of a kind, scored just now
        fivesOfAKind.push_back(dice[0]);
    return true;
}

void ScoreSheet::addUp()
{
    bonus = getUpperSum() >= kUpperGoal ? kUpperBonus : 0;
    total = bonus;
    for (int category = Ones; category <= Chance; ++category)
        total += std::max(getScore(category), 0);
}

bool ScoreSheet::isFull() const
{
    return std::find(boxes.begin(), boxes.end(), kOpen) == boxes.end();
}

int ScoreSheet::getScore(int category) const
{
    if (!isCategory(category) || isOpen(category))
        return kOpen;
    return boxes[size_t(category - 1)] + getExtra(category);
}

int ScoreSheet::getUpperSum() const
{
    return std::accumulate(boxes.begin(), boxes.begin() + Sixes, 0,
                           [](int sum, int box) { return sum + std::max(box, 0); });
}

std::vector<int> ScoreSheet::getAchievements() const
{
    std::vector<int> achievements;
    for (int category : {FullHouse, SmallStraight, LargeStraight, FiveOfAKind})
        if (getScore(category) > 0)
            achievements.push_back(category);
    if (hasUpperBonus())
        achievements.push_back(kBonusAchievement);
    return achievements;
}

} // namespace yahtzee
