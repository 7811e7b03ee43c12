#include "app/GameIds.h"
#include "engine/base/Random.h"
#include "tests/ways/Journey.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cstdlib>
#include <iterator>

namespace ways {

namespace {

class WaysTest : public testing::TestWithParam<Way> {};

TEST_P(WaysTest, LeadOutOrIn)
{
    Random::seed(1);
    Journey journey(GetParam());
    const std::string name = GetParam().name(), fault = journey.go();
    EXPECT_TRUE(fault.empty()) << "\nFAULT " << name << ": " << fault << "\n"
                               << journey.story() << "Once more, with all messages: tools/ways " << name;
}

std::vector<Way> waysOf(int gameId)
{
    std::vector<Way> ofGame;
    for (const std::vector<Way>& ways : {someWays(), getenv("WAYS") ? furtherWays() : std::vector<Way>()})
        std::copy_if(ways.begin(), ways.end(), std::back_inserter(ofGame),
                     [=](const Way& way) { return way.place.gameId == gameId; });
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
