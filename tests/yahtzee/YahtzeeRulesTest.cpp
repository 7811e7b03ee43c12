#include "app/product/yahtzee/model/Referee.h"

#include <gtest/gtest.h>
#include <set>

namespace yahtzee {

namespace {

TEST(YahtzeeRulesTest, DiceBringWhatTheRulesPromise)
{
    struct Case {
        Dice dice;
        int category;
        int points;
    };
    const Case cases[] = {
        {{3, 3, 3, 3, 3}, 3, 15},
        {{3, 3, 3, 3, 3}, 4, 0},
        {{3, 3, 3, 3, 3}, ThreeOfAKind, 15},
        {{3, 3, 3, 3, 3}, FullHouse, 25},
        {{3, 3, 3, 3, 3}, SmallStraight, 0},
        {{3, 3, 3, 3, 3}, FiveOfAKind, 50},
        {{1, 1, 6, 6, 6}, FullHouse, 25},
        {{1, 6, 6, 6, 6}, FullHouse, 0},
        {{1, 6, 6, 6, 6}, FourOfAKind, 25},
        {{1, 1, 6, 6, 2}, ThreeOfAKind, 0},
        {{1, 2, 3, 4, 4}, SmallStraight, 30},
        {{3, 4, 5, 6, 3}, SmallStraight, 30},
        {{1, 3, 4, 5, 6}, SmallStraight, 30},
        {{1, 2, 3, 5, 6}, SmallStraight, 0},
        {{1, 3, 4, 5, 5}, SmallStraight, 0},
        {{6, 2, 4, 3, 5}, LargeStraight, 40},
        {{1, 2, 3, 4, 6}, LargeStraight, 0},
        {{1, 2, 3, 4, 6}, Chance, 16},
        {{1, 2, kNotRolled, 4, 6}, Chance, ScoreSheet::kOpen},
        {{1, 2, 3, 4, 7}, Chance, ScoreSheet::kOpen},
        {{1, 2, 3, 4, 6}, 14, 0},
    };
    for (const Case& c : cases)
        EXPECT_EQ(ScoreSheet().getWorth(c.category, c.dice), c.points) << c.category << " with " << c.dice[0];
}

TEST(YahtzeeRulesTest, AFurtherFiveOfAKindIsAJoker)
{
    const Dice fives{5, 5, 5, 5, 5};
    ScoreSheet sheet;
    EXPECT_TRUE(sheet.fill(FiveOfAKind, fives));
    EXPECT_EQ(sheet.getScore(FiveOfAKind), 50);
    EXPECT_TRUE(sheet.fill(LargeStraight, fives));
    EXPECT_EQ(sheet.getScore(LargeStraight), 140);
    EXPECT_FALSE(sheet.fill(LargeStraight, fives));
    EXPECT_EQ(sheet.fivesOfAKind, (std::vector<int>{5, 5}));

    // There is no joker for a player who has filled the box for five of a kind with other dice.
    ScoreSheet wasted;
    wasted.fill(FiveOfAKind, {1, 2, 3, 4, 6});
    wasted.fill(LargeStraight, fives);
    EXPECT_EQ(wasted.getScore(LargeStraight), 0);
    EXPECT_TRUE(wasted.fivesOfAKind.empty());
}

TEST(YahtzeeRulesTest, TheUpperBoxesBringABonus)
{
    ScoreSheet sheet;
    for (int number = 6; number >= 2; --number) {
        Dice dice{number, number, number, 1, 1};
        sheet.fill(number, dice);
    }
    sheet.addUp();
    EXPECT_EQ(sheet.total, 60);
    EXPECT_FALSE(sheet.hasUpperBonus());
    sheet.fill(Ones, {1, 1, 1, 2, 3});
    sheet.addUp();
    EXPECT_EQ(sheet.total, 113);
    EXPECT_EQ(sheet.getAchievements(), std::vector<int>{ScoreSheet::kBonusAchievement});
}

TEST(YahtzeeRulesTest, AZeroIsWorthScoringOnlyWhenNothingElseIsLeft)
{
    constexpr int kTwos = 2;
    struct Case {
        Dice dice;
        int rolls;
        std::set<int> worth;
    };
    const Case cases[] = {
        {{1, 2, 2, 3, 6}, 3, {kTwos}},
        {{1, 3, 3, 4, 6}, 2, {}},
        {{1, 3, 3, 4, 6}, 3, {kTwos, FullHouse}},
        {{5, 5, 5, 5, 5}, 1, {kTwos, FullHouse}}, // a joker brings extra points in any box
    };
    for (const Case& c : cases) {
        Side side;
        side.sheet.boxes.fill(0);
        side.sheet.boxes[FiveOfAKind - 1] = 50;
        side.sheet.boxes[kTwos - 1] = side.sheet.boxes[FullHouse - 1] = ScoreSheet::kOpen;
        side.dice = c.dice;
        side.usedFreeRolls = c.rolls;
        std::set<int> worth;
        for (int category = Ones; category <= Chance; ++category)
            if (side.isWorthScoring(category))
                worth.insert(category);
        EXPECT_EQ(worth, c.worth) << c.dice[0] << " after roll " << c.rolls;
    }
}

TEST(YahtzeeRulesTest, ATurnHasThreeRollsAndOneToBuy)
{
    Referee referee;
    referee.addPlayer(1);
    referee.addPlayer(2);
    referee.roll({1, 2, 3, 4, 6});
    referee.toggle(4);
    EXPECT_EQ(referee.roll({5, 5, 5, 5, 5}).dice, (Dice{5, 5, 5, 5, 6}));
    EXPECT_FALSE(referee.roll({1, 1, 1, 1, 1}).isLast);
    EXPECT_TRUE(referee.getHolder().mustBuy());
    const Roll last = referee.roll({2, 2, 2, 2, 2});
    EXPECT_TRUE(last.isLast);
    EXPECT_EQ(last.boughtInMatch, 1);
    EXPECT_FALSE(referee.mayRoll());
    EXPECT_EQ(referee.score(2).score, 8);
    EXPECT_EQ(referee.getHolder().playerId, 2);
    referee.leave(1);
    EXPECT_EQ(referee.getWinner(), 2);
}

} // namespace

} // namespace yahtzee
