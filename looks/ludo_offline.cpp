#include "app/GameIds.h"
#include "app/MyApp.h"
#include "app/Platform.h"
#include "app/product/ludo/common/LudoEntries.h"
#include "app/product/ludo/model/Questions.h"
#include "app/product/ludo/model/RoadType.h"
#include "app/product/ludo/views/common/BoardPicture.h"
#include "app/product/ludo/views/common/GameAnimation.h"
#include "app/utils/models/UserData.h"
#include "engine/base/Random.h"
#include "looks/Look.h"
#include "looks/Room.h"

#include <algorithm>

namespace {

/// Makes the dice show these values next.
void loadDice(const std::vector<int>& values)
{
    const auto isNext = [](int value) { return ludo::RoadType::random() == value; };
    unsigned seed = 0;
    do
        Random::seed(++seed);
    while (!std::all_of(values.begin(), values.end(), isNext));
    Random::seed(seed);
}

void open(const char* match, const std::vector<int>& dice = {})
{
    loadDice(dice);
    for (int seat = 1; seat <= 4; ++seat)
        Puppet::load(ludo::GameAnimation::fileOf(ludo::BoardPicture::getArt(seat).animation));
    Platform::gameId = GAME_LUDO_ID;
    app->userData = std::make_unique<UserData>(7001, 42, "session");
    ludo::enterOffline(match);
}

constexpr const char* kMiddle = R"({"model": 1, "stepPlayerId": 7001, "person_config": [
    {"playerId": 7001, "seatId": 1, "name": "Layla", "diceData": [8, 8, 30, -1], "killNum": 1},
    {"playerId": 2, "seatId": 2, "name": "سلمان", "diceData": [57, 54, 21, -1]},
    {"playerId": 3, "seatId": 3, "name": "小明", "diceData": [57, 57, 57, 57], "ranking": 1, "isFinish": 1},
    {"playerId": 4, "seatId": 4, "name": "Abdulrahman", "diceData": [-1, -1, -1, -1], "offline": true}]})";

} // namespace

LOOK(offline_two, "ludo/offline/two")
{
    open(R"({"person_config": [{"name": "Layla"}, {"name": "Omar"}]})");
}
LOOK(offline_three, "ludo/offline/three")
{
    open(R"({"model": 3, "person": 3})");
}
LOOK(offline_teams, "ludo/offline/teams")
{
    open(R"({"person": 4, "team": true})");
}
LOOK(offline_middle, "ludo/offline/middle")
{
    open(kMiddle, {6, 3});
}
/// A tap on the dice ends the match.
LOOK(offline_end, "ludo/offline/end")
{
    open(R"({"person_config": [{"name": "Layla", "diceData": [57, 57, 57, 56]}, {"name": "Omar"}]})", {1});
}
/// The third player comes home, and everybody celebrates.
LOOK(offline_result, "ludo/result/offline")
{
    open(R"({"stepPlayerId": 3, "person_config": [
        {"playerId": 7001, "seatId": 1, "name": "Layla", "diceData": [57, 57, 57, 57], "ranking": 1, "isFinish": 1},
        {"playerId": 2, "seatId": 2, "name": "سلمان", "diceData": [57, 57, 57, 57], "ranking": 2, "isFinish": 1},
        {"playerId": 3, "seatId": 3, "name": "小明", "diceData": [57, 57, 57, 56]},
        {"playerId": 4, "seatId": 4, "name": "Sir Reginald 🦄"}]})",
         {1});
    play(1);
    app->gameUser->ask(ludo::AskRoll{});
    play(6);
}
/// Quick: the first of three comes home, and the others play on.
LOOK(offline_first, "ludo/offline/first")
{
    open(R"({"model": 3, "stepPlayerId": 3, "person_config": [
        {"playerId": 7001, "seatId": 1, "name": "Layla", "diceData": [8, 8, 30, -1]},
        {"playerId": 2, "seatId": 2, "name": "سلمان", "diceData": [12, 54, 21, -1]},
        {"playerId": 3, "seatId": 3, "name": "小明", "diceData": [56, 40, 21, 8], "killNum": 1}]})",
         {1});
    play(1);
    app->gameUser->ask(ludo::AskRoll{});
    play(1);
    app->gameUser->ask(ludo::AskMove{3, {0}, 1});
}
LOOK(offline_team_end, "ludo/offline/team-end")
{
    open(R"({"team": true, "person_config": [{"name": "Layla", "diceData": [57, 57, 57, 56]}, {"name": "Omar"},
             {"name": "Sara", "diceData": [57, 57, 57, 57], "isFinish": 1}, {"name": "سلمان"}]})",
         {1});
}
/// The other team has won, at the same device.
LOOK(offline_result_team, "ludo/result/offline-team")
{
    open(R"({"team": true, "stepPlayerId": 2, "person_config": [
        {"playerId": 7001, "seatId": 1, "name": "Layla", "killNum": 5},
        {"playerId": 2, "seatId": 2, "name": "Omar", "diceData": [57, 57, 57, 56]},
        {"playerId": 3, "seatId": 3, "name": "Sara"},
        {"playerId": 4, "seatId": 4, "name": "سلمان", "diceData": [57, 57, 57, 57], "isFinish": 1}]})",
         {1});
    play(1);
    app->gameUser->ask(ludo::AskRoll{});
    play(6);
}
LOOK(offline_result_two, "ludo/result/offline-two")
{
    open(R"({"person_config": [{"name": "Layla", "diceData": [57, 57, 57, 56]}, {"name": "Omar"}]})", {1});
    play(1);
    app->gameUser->ask(ludo::AskRoll{});
    play(6);
}
