#include "app/GameIds.h"
#include "engine/base/Random.h"
#include "tests/ways/Journey.h"

#include <gtest/gtest.h>

#include <cstdlib>

namespace ways {

namespace {

class WaysTest : public testing::TestWithParam<Way> {};

TEST_P(WaysTest, LeadOutOrIn)
{
    Random::seed(1);
    Journey journey(GetParam());
    const std::string name = GetParam().name(), fault = journey.go();
    EXPECT_TRUE(fault.empty()) << "\n"
                               << name << ": " << fault << "\n"
                               << journey.story() << "Once more, with all that is said: tools/ways " << name;
}

/// All of them with WAYS=all, as `tools/ways` does.
std::vector<Way> waysOf(int gameId)
{
    std::vector<Way> ofGame;
    for (const Way& way : getenv("WAYS") ? allWays() : someWays())
        if (way.place.gameId == gameId)
            ofGame.push_back(way);
    return ofGame;
}

const auto nameOfWay = [](const auto& info) { return info.param.name(); };

INSTANTIATE_TEST_SUITE_P(Ludo, WaysTest, testing::ValuesIn(waysOf(GAME_LUDO_ID)), nameOfWay);
INSTANTIATE_TEST_SUITE_P(Baloot, WaysTest, testing::ValuesIn(waysOf(GAME_BALOOT_ID)), nameOfWay);
INSTANTIATE_TEST_SUITE_P(Dice, WaysTest, testing::ValuesIn(waysOf(GAME_YAHTZEE_ID)), nameOfWay);
INSTANTIATE_TEST_SUITE_P(Spy, WaysTest, testing::ValuesIn(waysOf(GAME_SPY_ID)), nameOfWay);
INSTANTIATE_TEST_SUITE_P(Guess, WaysTest, testing::ValuesIn(waysOf(GAME_GUESS_ID)), nameOfWay);

} // namespace

} // namespace ways
