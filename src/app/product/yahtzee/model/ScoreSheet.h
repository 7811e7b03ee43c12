#pragma once

#include "app/product/yahtzee/model/Dice.h"

#include <vector>

namespace yahtzee {

/// The boxes of a score sheet, as messages number them. The first six add up the dice that show their number.
enum Category {
    Ones = 1,
    Sixes = 6,
    ThreeOfAKind,
    FourOfAKind,
    FullHouse,
    SmallStraight,
    LargeStraight,
    FiveOfAKind,
    Chance,
};
constexpr int kCategories = Chance;
constexpr bool isCategory(int category)
{
    return category >= Ones && category <= Chance;
}

/// What a player has scored, and what dice would bring.
///
/// After a five of a kind for 50 points, each further one is a joker: it counts as either straight, and brings 100
/// extra points wherever it is scored.
class ScoreSheet {
public:
    static constexpr int kOpen = -1;
    static constexpr int kUpperGoal = 63;
    static constexpr int kUpperBonus = 50;
    static constexpr int kExtra = 100;

    using Boxes = std::array<int, kCategories>;
    Boxes boxes = allOpen();
    /// The extra points beside each box: 0 or kExtra.
    Boxes extras{};
    /// kUpperBonus once the first six boxes have brought kUpperGoal points, otherwise 0. After the player's return
    /// to the match it may be 0, too: ask hasUpperBonus().
    int bonus = 0;
    int total = 0;
    /// The number on the dice of each five of a kind that was scored, beginning with the one for 50 points. Those from
    /// before the player's return to the match may be missing.
    std::vector<int> fivesOfAKind;

    static constexpr Boxes allOpen()
    {
        Boxes boxes{};
        for (int& box : boxes)
            box = kOpen;
        return boxes;
    }

    bool isOpen(int category) const { return isCategory(category) && boxes[size_t(category - 1)] == kOpen; }
    bool isFull() const;
    /// What the dice bring in a category without the extra points, or kOpen before they have been rolled.
    int getWorth(int category, const Dice& dice) const;
    /// Whether the dice are a further five of a kind, which brings extra points in any category.
    bool isJoker(const Dice& dice) const { return isFiveOfAKind(dice) && getScore(FiveOfAKind) > 0; }
    /// Scores the dice in a category. False when its box is filled already, or the dice have not been rolled.
    bool fill(int category, const Dice& dice);
    /// Works out bonus and total. In a room with a server, the server sends them instead.
    void addUp();

    /// The score with the extra points; kOpen for an open box.
    int getScore(int category) const;
    int getExtra(int category) const { return isCategory(category) ? extras[size_t(category - 1)] : 0; }
    int getUpperSum() const;
    bool hasUpperBonus() const { return bonus > 0 || getUpperSum() >= kUpperGoal; }

    /// The player's achievements: the full house, the straights and the five of a kind, if they have brought points,
    /// and kBonusAchievement for the bonus.
    std::vector<int> getAchievements() const;
    static constexpr int kBonusAchievement = 100;
};

} // namespace yahtzee
