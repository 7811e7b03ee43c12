#include "app/product/yahtzee/views/YahtzeeHallScene.h"
#include "app/product/yahtzee/views/friendsPlay/YahtzeeFriendsPlayLayer.h"
#include "app/product/yahtzee/views/hall/YahtzeePvpLayer.h"
#include "app/product/yahtzee/views/openingAnimation/YahtzeeOpeningAnimation.h"
#include "app/utils/views/lobby/CodePopup.h"
#include "app/utils/views/lobby/Shortage.h"
#include "app/utils/views/lobby/Store.h"
#include "engine/scene/Stage.h"
#include "looks/Look.h"
#include "looks/LudoRooms.h"

// The dice game's hall and the ways to play, for a player who has got somewhere.

using namespace yahtzee;

namespace {

constexpr const char* kAntes = R"({"1": 200, "2": 500, "3": 1000, "4": 5000})";

void logIn()
{
    ludo::openRoom();
    app->gameUser = nullptr;
    Platform::gameId = GAME_YAHTZEE_ID;
    UserData& user = *app->userData;
    user.nickname = "小明";
    user.accountIcon = "fox.png";
    user.setExp(3000);
    user.setLevel(12);
    user.isLevelUp = false;
    user.win_play_num = 48;
    user.setNewMailSign(2);
    user.items = {{1001, 2}};
    user.petId = 5004;
    user.setPetList({5001, 5004, 5009, 5013, 5012, 5018, 5020, 5031});
    json rows = json::array();
    for (int hall : {CampaignHall, FriendsHall, RankedHall})
        rows.push_back({{"game_id", GAME_YAHTZEE_ID}, {"hid", hall}, {"ante_config", kAntes}});
    user.setHallData(rows);
}

void openHall(std::unique_ptr<Node> layer = nullptr)
{
    app->enterHall({});
    Stage::get().advance(0);
    if (layer)
        AppBase::getRunningScene()->add(std::move(layer), 100);
}

json person(int face, bool isChallenged = false)
{
    static constexpr const char* kCountries[] = {"AE", "SA", "MY", "IN"};
    return {{"playerId", ludo::kFaces[face].id},
            {"username", ludo::kFaces[face].name},
            {"icon", std::string(ludo::kFaces[face].picture) + ".png"},
            {"country_id", kCountries[face]},
            {"lv", 9 + 2 * face},
            {"ing", int(isChallenged)},
            {"id", face + 1}};
}

json people()
{
    return {{"player_list", {person(1), person(2, true), person(3), person(0)}},
            {"challenge_list", {person(0), person(3), person(2), person(1)}}};
}

} // namespace

LOOK(dice_hall, "dice/hall")
{
    logIn();
    openHall();
}
LOOK(dice_battle, "dice/battle")
{
    logIn();
    openHall(std::make_unique<YahtzeePvpLayer>());
}
LOOK(dice_friends, "dice/friends")
{
    logIn();
    openHall(std::make_unique<YahtzeeFriendsPlayLayer>(people()));
}
LOOK(dice_nobody, "dice/friends/nobody")
{
    logIn();
    openHall(std::make_unique<YahtzeeFriendsPlayLayer>(json()));
}
LOOK(dice_code, "dice/friends/code")
{
    logIn();
    openHall(std::make_unique<YahtzeeFriendsPlayLayer>(people()));
    AppBase::getRunningScene()->add(std::make_unique<CodePopup>("YA_FRIENDS_ENTER", nullptr), 101);
}

/// How it all began, in the middle of it.
LOOK(dice_story, "dice/story")
{
    logIn();
    openHall();
    AppBase::getRunningScene()->add(std::make_unique<YahtzeeOpeningAnimation>(nullptr), 300);
}
LOOK(dice_store, "dice/store")
{
    logIn();
    openHall();
    Store::open(*AppBase::getRunningScene());
}
LOOK(dice_shortage, "dice/shortage")
{
    logIn();
    openHall();
    Shortage::open(*AppBase::getRunningScene());
}
