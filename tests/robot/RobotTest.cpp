#include "tests/robot/Robot.h"

#include "app/Game.h"
#include "app/GameIds.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "tests/support/Screen.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <filesystem>

namespace {

struct Play {
    int gameId;
    bool isNew;
    unsigned seed = 1;

    std::string name() const { return Game::find(gameId)->name + (isNew ? "New" : "Old"); }
};

std::string savePicture(Stage& stage, const Play& run)
{
    const std::string path =
        std::filesystem::temp_directory_path() / ("robot-" + run.name() + "-" + std::to_string(run.seed) + ".png");
    screen().picture(stage).savePng(path);
    return path;
}

double wanted(const char* variable, double otherwise)
{
    const char* value = getenv(variable);
    return value ? atof(value) : otherwise;
}

/// Lets the robot play. ROBOT_SEED=17 ROBOT_HOURS=0.5 sets another seed and time; with ROBOT_TALK=1 the log has all
/// messages between server and client at the tables. `tools/robot` plays for hours.
void play(Play run, double seconds, const char* onlyTrouble = nullptr)
{
    constexpr double kHour = 3600;
    run.seed = unsigned(wanted("ROBOT_SEED", run.seed));
    Random::seed(run.seed * 100 + unsigned(run.gameId) * 2 + run.isNew);
    robot::World world;
    world.dev.lobby.logsTables = getenv("ROBOT_TALK");
    robot::Robot player(world, run.gameId, run.isNew);
    player.troubles().only = onlyTrouble;
    try {
        player.play(wanted("ROBOT_HOURS", seconds / kHour) * kHour);
        logLine("robot: %s has played:%s", run.name().c_str(), player.record().c_str());
    } catch (const robot::Fault& fault) {
        FAIL() << "ROBOT_SEED=" << run.seed << " " << run.name() << " after " << world.time() << " s: " << fault.what()
               << "\n"
               << player.story() << savePicture(world.stage(), run);
    }
}

class RobotTest : public testing::TestWithParam<Play> {};

TEST_P(RobotTest, WhoTapsAnywhereCanPlay)
{
    play(GetParam(), 120);
}

class NonsenseTest : public testing::TestWithParam<Play> {};

TEST_P(NonsenseTest, IsOverWithTheNextLogin)
{
    play(GetParam(), 300, robot::Troubles::kNonsense);
}

const auto nameOfPlay = [](const auto& run) { return run.param.name(); };

INSTANTIATE_TEST_SUITE_P(Games, RobotTest,
                         testing::Values(Play{GAME_LUDO_ID, true}, Play{GAME_LUDO_ID, false},
                                         Play{GAME_YAHTZEE_ID, true}, Play{GAME_YAHTZEE_ID, false},
                                         Play{GAME_BALOOT_ID, true}, Play{GAME_BALOOT_ID, false},
                                         Play{GAME_GUESS_ID, false}, Play{GAME_SPY_ID, false}),
                         nameOfPlay);
INSTANTIATE_TEST_SUITE_P(Games, NonsenseTest,
                         testing::Values(Play{GAME_LUDO_ID, false}, Play{GAME_YAHTZEE_ID, false},
                                         Play{GAME_BALOOT_ID, false}, Play{GAME_GUESS_ID, false},
                                         Play{GAME_SPY_ID, false}),
                         nameOfPlay);

} // namespace
