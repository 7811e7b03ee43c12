#include "server/tables/PetSkills.h"

#include <gtest/gtest.h>

namespace server {

namespace {

using yahtzee::Referee;

TEST(PetSkillsTest, PetsKeepWhatTheirTextsPromise)
{
    Referee::Player player, opponent;
    player.boughtInMatch = 3;
    player.sheet.total = 250;
    opponent.sheet.total = 200;
    player.sheet.fill(yahtzee::FiveOfAKind, {6, 6, 6, 6, 6});
    player.sheet.fill(yahtzee::Sixes, {6, 6, 6, 6, 6});
    player.sheet.fill(5, {5, 5, 5, 5, 5});
    player.sheet.fill(4, {4, 4, 1, 2, 3});
    player.sheet.fill(yahtzee::SmallStraight, {1, 2, 3, 4, 6});
    player.sheet.fill(yahtzee::LargeStraight, {1, 2, 3, 4, 5});

    struct Case {
        int petId;
        long long gold, diamonds;
        int exp;
    };
    const Case cases[] = {
        {5001, 1000, 0, 20},  // no skill
        {5026, 1000, 20, 20}, // five sixes
        {5017, 1100, 0, 20},  // 63 points in the upper boxes
        {5019, 1100, 0, 20},  // each victory
        {5016, 1060, 0, 20},  // three victories in a row, 2% for each
        {5009, 1000, 10, 20}, // both straights
        {5007, 1100, 0, 20},  // a victory by 50 points
        {5023, 1000, 0, 24},  // more experience
        {5025, 1000, 0, 20},  // needs five ones, which this match lacks
        {5029, 1000, 50, 20}, // two fives of a kind
        {5047, 1000, 12, 20}, // three rolls paid back
    };
    for (const Case& c : cases) {
        Spoils spoils{1000, 0, 20};
        applySkill(c.petId, player, opponent, true, 3, spoils);
        EXPECT_EQ(spoils.gold, c.gold) << c.petId;
        EXPECT_EQ(spoils.diamonds, c.diamonds) << c.petId;
        EXPECT_EQ(spoils.exp, c.exp) << c.petId;
    }

    Spoils spoils{1000, 0, 20};
    applySkill(5017, player, opponent, true, 0, spoils);
    const std::vector<yahtzee::Award> awards = awardsOf(spoils, 5017);
    ASSERT_EQ(awards.size(), 2u);
    EXPECT_EQ(awards[0].petId, 5017) << "the player sees which pet has earned it";
    EXPECT_EQ(awards[0].change, "+10%");
    EXPECT_EQ(awards[1].petId, 0);

    EXPECT_EQ(entryFee(5001, 500), 500);
    EXPECT_EQ(entryFee(5006, 500), 475);
    EXPECT_EQ(entryFee(5006, 30), 29);
}

} // namespace

} // namespace server
