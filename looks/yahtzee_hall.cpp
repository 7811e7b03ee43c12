#include "app/product/yahtzee/model/Account.h"
#include "app/product/yahtzee/model/BattleSearch.h"
#include "app/product/yahtzee/model/GameUser.h"
#include "app/product/yahtzee/views/YahtzeeHallScene.h"
#include "app/product/yahtzee/views/friendsPlay/YahtzeeFriendsPlayLayer.h"
#include "app/product/yahtzee/views/guaguaka/YahtzeeGuaGuaKaLayer.h"
#include "app/product/yahtzee/views/guaguaka/YahtzeeGuaGuaKaPlayLayer.h"
#include "app/product/yahtzee/views/guaguaka/YahtzeeGuaguakaBuyNode.h"
#include "app/product/yahtzee/views/guaguaka/YahtzeeGuaguakaShowNode.h"
#include "app/product/yahtzee/views/guide/YahtzeeGuide.h"
#include "app/product/yahtzee/views/hall/PetStage.h"
#include "app/product/yahtzee/views/hall/YahtzeePvpLayer.h"
#include "app/product/yahtzee/views/openingAnimation/YahtzeeOpeningAnimation.h"
#include "app/product/yahtzee/views/package/YahtzeePackageInfoView.h"
#include "app/product/yahtzee/views/package/YahtzeePackageLayer.h"
#include "app/product/yahtzee/views/pve/YahtzeeLayerAchievement.h"
#include "app/product/yahtzee/views/pve/YahtzeeLayerAchievementGushipu.h"
#include "app/product/yahtzee/views/pve/YahtzeeLayerAchievementReceived.h"
#include "app/product/yahtzee/views/pve/YahtzeePVEHelpNode.h"
#include "app/product/yahtzee/views/pve/YahtzeePVELayer.h"
#include "app/product/yahtzee/views/shop/YahtzeeBuyLayer.h"
#include "app/product/yahtzee/views/shop/YahtzeeShopBigLayer.h"
#include "app/utils/views/common/UICheckBoxButtonGroup.h"
#include "app/utils/views/lobby/CodePopup.h"
#include "app/utils/views/lobby/League.h"
#include "app/utils/views/lobby/LevelUp.h"
#include "app/utils/views/lobby/MailBox.h"
#include "app/utils/views/lobby/Offer.h"
#include "app/utils/views/lobby/Shortage.h"
#include "app/utils/views/lobby/Store.h"
#include "app/utils/views/match/RoomEntry.h"
#include "engine/scene/Stage.h"
#include "looks/Look.h"
#include "looks/LudoRooms.h"
#include "looks/Room.h"

using namespace yahtzee;

namespace {

constexpr const char* kAntes = R"({"1": 200, "2": 500, "3": 1000, "4": 5000})";

void fillAccount()
{
    UserData& user = *app->userData;
    user.nickname = "小明";
    user.accountIcon = "fox.png";
    user.setExp(3000);
    user.setLevel(12);
    user.isLevelUp = false;
    user.setGuide(19);
    user.setNewMailSign(2);
    auto& own = user.of<Account>();
    own.won = 48;
    own.items = {{1001, 2}};
    own.petId = 5004;
    own.pets = {5001, 5004, 5009, 5013, 5012, 5018, 5020, 5031};
    json rows = json::array();
    for (int hall : {CampaignHall, FriendsHall, RankedHall})
        rows.push_back({{"game_id", GAME_YAHTZEE_ID}, {"hid", hall}, {"ante_config", kAntes}});
    user.setHallData(rows);
}

void logIn()
{
    ludo::openRoom();
    app->gameUser = nullptr;
    Platform::gameId = GAME_YAHTZEE_ID;
    fillAccount();
}

void openHall(std::unique_ptr<Node> layer = nullptr)
{
    app->enterHall({});
    Stage::get().advance(0);
    if (layer)
        AppBase::getRunningScene()->add(std::move(layer), 100);
}

/// Puts the player in the middle of the campaign.
void startCampaign()
{
    auto& own = app->userData->of<Account>();
    SERVERTIME = 1700000000;
    own.season = json::parse(R"({"achievement": {"200": ["1001", 1], "600": ["gold", 2000], "1200": ["1001", 3],
                                      "2000": ["diamonds", 50], "3000": ["1002", 1], "4500": ["diamonds", 150],
                                      "6000": ["2006", 1]}})");
    own.season["endTime"] = SERVERTIME + 310000;
    own.seasonScore = 1480;
    own.takenPrizes = {200, 600};
    own.realms = {1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12};
    json rows = json::array();
    for (int realm : own.realms)
        rows.push_back(
            {{"pveId", realm}, {"currentId", YahtzeeConfigHelp::getPveRealmById(realm)[size_t(realm == 2)]->rid}});
    own.setProgress(rows);
}

json person(int face, bool isChallenged = false)
{
    static constexpr const char* kCountries[] = {"AE", "SA", "MY", "IN"};
    return {{"playerId", ludo::kFaces[face].id},
            {"aid", ludo::kFaces[face].id},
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

std::vector<RoadPlayer> peopleOnRoad()
{
    json players;
    for (int i = 0; i < 14; ++i) {
        players.push_back(person(1 + i % 3));
        players.back()["pve_score"] = 3100 - 180 * i;
    }
    players[9].update({{"playerId", app->userData->playerId}, {"username", app->userData->nickname}});
    return rankPlayers(players);
}

/// Opens the season's road on a page, counted from 0.
void openRoad(size_t step = 2, int score = 1480)
{
    auto road = std::make_unique<YahtzeeLayerAchievement>(step);
    Ref<YahtzeeLayerAchievement> shown = road.get();
    openHall(std::move(road));
    shown->setPlayers(peopleOnRoad());

    // Logs in anew, so that the client ignores the failure of its earlier request: no server is there.
    app->userData = std::make_unique<UserData>(ludo::kFaces[0].id, 42, "another session");
    fillAccount();
    startCampaign();
    app->userData->of<yahtzee::Account>().seasonScore = score;
    play(2.5f); // until the road has scrolled to the page
}

void openRealm(int realm)
{
    logIn();
    startCampaign();
    openHall(std::make_unique<YahtzeePVELayer>(YahtzeeConfigHelp::getPveRealmById(realm)[0]->rid));
}

} // namespace

LOOK(dice_hall, "yahtzee/hall")
{
    logIn();
    openHall();
}
LOOK(dice_battle, "yahtzee/battle")
{
    logIn();
    openHall(std::make_unique<YahtzeePvpLayer>());
}
LOOK(dice_battle_search, "yahtzee/battle/search")
{
    static RoomEntry way;
    logIn();
    app->gameUser = std::make_shared<GameUser>(ludo::kFaces[0].id, 42, "session");
    BattleSearch::attend(way, false);
    openHall(std::make_unique<YahtzeePvpLayer>());
}
LOOK(dice_friends, "yahtzee/friends")
{
    logIn();
    openHall(std::make_unique<YahtzeeFriendsPlayLayer>(people()));
}
LOOK(dice_nobody, "yahtzee/friends/nobody")
{
    logIn();
    openHall(std::make_unique<YahtzeeFriendsPlayLayer>(json()));
}
LOOK(dice_code, "yahtzee/friends/code")
{
    logIn();
    openHall(std::make_unique<YahtzeeFriendsPlayLayer>(people()));
    AppBase::getRunningScene()->add(std::make_unique<CodePopup>("YA_FRIENDS_ENTER", nullptr), 101);
}

/// The page for the records of challenges. It is empty, since only a server has them.
LOOK(dice_records, "yahtzee/mail/records")
{
    logIn();
    openHall();
    const MailBox* box = MailBox::open(*AppBase::getRunningScene());
    const auto isGroup = [](const Node& node) { return dynamic_cast<const UICheckBoxButtonGroup*>(&node) != nullptr; };
    dynamic_cast<UICheckBoxButtonGroup&>(*box->search(isGroup)).setDefaultItem(2);
}

LOOK(dice_story, "yahtzee/story")
{
    logIn();
    openHall();
    AppBase::getRunningScene()->add(std::make_unique<YahtzeeOpeningAnimation>(nullptr), 300);
}
LOOK(dice_tutorial, "yahtzee/tutorial")
{
    logIn();
    startCampaign();
    app->userData->setLevel(1);
    app->userData->setGuide(1);
    openHall();
}

LOOK(dice_tutorial_pet, "yahtzee/tutorial/pet")
{
    logIn();
    app->userData->of<Account>().pets = {5001, PetStage::kPebble};
    app->userData->of<Account>().petId = 5001;
    app->userData->setLevel(1);
    app->userData->setGuide(YahtzeeGuide::NewPet - 1);
    openHall();
    play(2);
    tap(*AppBase::getRunningScene()->search([](const Node& node) { return node.tag() == PetStage::kPebbleTag; }));
}

LOOK(dice_tutorial_battle, "yahtzee/tutorial/battle")
{
    logIn();
    app->userData->setLevel(1);
    app->userData->setGuide(YahtzeeGuide::Battle - 1);
    openHall();
    play(2);
}

LOOK(dice_realms, "yahtzee/realms")
{
    logIn();
    startCampaign();
    openHall(std::make_unique<YahtzeePVELayer>());
}
LOOK(dice_shop, "yahtzee/shop")
{
    logIn();
    openHall(std::make_unique<YahtzeeShopBigLayer>());
}
LOOK(dice_offer_of_pet, "yahtzee/shop/pet")
{
    logIn();
    openHall(std::make_unique<YahtzeeShopBigLayer>());
    AppBase::getRunningScene()->add(
        std::make_unique<YahtzeeBuyLayer>(*YahtzeeConfigHelp::getShopInfoById(5046), nullptr), 101);
}
LOOK(dice_backpack, "yahtzee/backpack")
{
    logIn();
    openHall(std::make_unique<YahtzeePackageLayer>());
}
LOOK(dice_backpack_pet, "yahtzee/backpack/pet")
{
    logIn();
    openHall(std::make_unique<YahtzeePackageLayer>());
    AppBase::getRunningScene()->add(std::make_unique<YahtzeePackageInfoView>(5009, true), 101);
}
LOOK(dice_backpack_dice, "yahtzee/backpack/dice")
{
    logIn();
    openHall(std::make_unique<YahtzeePackageLayer>());
    AppBase::getRunningScene()->add(std::make_unique<YahtzeePackageInfoView>(2007, true), 101);
}
void openDiceLeague(bool hasPrize)
{
    logIn();
    openHall(std::make_unique<League>(
        json{{"ranking", people()["player_list"]}, {"next_award_time", 223200}, {"isHaveGift", int(hasPrize)}}));
}
LOOK(dice_league, "yahtzee/league")
{
    openDiceLeague(false);
}
LOOK(dice_league_prize, "yahtzee/league/prize")
{
    openDiceLeague(true);
}
LOOK(dice_store, "yahtzee/store")
{
    logIn();
    openHall();
    Store::open(*AppBase::getRunningScene());
}
LOOK(dice_league_locked, "yahtzee/league/locked")
{
    logIn();
    app->userData->setLevel(3);
    openHall();
    League::open(*AppBase::getRunningScene());
}
LOOK(dice_shortage, "yahtzee/shortage")
{
    logIn();
    openHall(std::make_unique<Shortage>(Shortage::Gold));
}
LOOK(dice_offer, "yahtzee/offer")
{
    logIn();
    openHall();
    Offer::openFirstPurchase(*AppBase::getRunningScene());
}
/// The player has risen by three levels at once, which brings a pet, too.
LOOK(dice_level, "yahtzee/level")
{
    logIn();
    openHall();
    LevelUp::open(*AppBase::getRunningScene(), app->userData->getLevel() - 3);
}
LOOK(dice_stages, "yahtzee/stages")
{
    logIn();
    startCampaign();
    openHall(std::make_unique<YahtzeePVELayer>(2));
}
/// The player comes back from a stage that they have won.
LOOK(dice_stage_cleared, "yahtzee/stages/won")
{
    logIn();
    startCampaign();
    openHall(std::make_unique<YahtzeePVELayer>(YahtzeeConfigHelp::getPveRealmById(2).front()->rid));
}
/// The player has just beaten the last boss of a realm.
LOOK(dice_realm_conquered, "yahtzee/stages/conquered")
{
    logIn();
    startCampaign();
    auto& own = app->userData->of<Account>();
    own.realms = {1, 2, 3, 4};
    own.progress[2].currentId = 0;
    openHall(std::make_unique<YahtzeePVELayer>(YahtzeeConfigHelp::getPveRealmById(2).back()->rid));
}
LOOK(dice_stages_in_ice, "yahtzee/stages/ice")
{
    openRealm(10);
}
LOOK(dice_stages_of_dragons, "yahtzee/stages/dragons")
{
    openRealm(12);
}
LOOK(dice_quest_help, "yahtzee/realms/help")
{
    logIn();
    openHall(std::make_unique<YahtzeePVEHelpNode>());
}
LOOK(dice_road, "yahtzee/road")
{
    logIn();
    startCampaign();
    openRoad();
}
LOOK(dice_road_begin, "yahtzee/road/begin")
{
    logIn();
    startCampaign();
    openRoad(0, 60);
}
LOOK(dice_road_ship, "yahtzee/road/ship")
{
    logIn();
    startCampaign();
    openRoad(1, 400);
}
LOOK(dice_road_trees, "yahtzee/road/trees")
{
    logIn();
    startCampaign();
    openRoad(3, 1700);
}
LOOK(dice_road_tower, "yahtzee/road/tower")
{
    logIn();
    startCampaign();
    openRoad(4, 2640);
}
LOOK(dice_road_dragon, "yahtzee/road/dragon")
{
    logIn();
    startCampaign();
    openRoad(5, 4720);
}
LOOK(dice_road_home, "yahtzee/road/home")
{
    logIn();
    startCampaign();
    openRoad(6, 6180);
}
LOOK(dice_road_gift, "yahtzee/road/gift")
{
    logIn();
    startCampaign();
    openRoad();
    AppBase::getRunningScene()->add(
        std::make_unique<YahtzeeLayerAchievementReceived>(Season(app->userData->of<Account>()).steps()[3], nullptr),
        101);
}
LOOK(dice_road_story, "yahtzee/road/story")
{
    logIn();
    openRoad();
    AppBase::getRunningScene()->add(std::make_unique<YahtzeeLayerAchievementGushipu>(2), 101);
}
LOOK(dice_road_friends, "yahtzee/road/friends")
{
    logIn();
    startCampaign();
    openRoad();
    tap(*AppBase::getRunningScene()->find("btn_rank"));
}

LOOK(dice_cards, "yahtzee/scratch")
{
    logIn();
    openHall(std::make_unique<YahtzeeGuaGuaKaLayer>());
}
LOOK(dice_card, "yahtzee/scratch/card")
{
    logIn();
    openHall(std::make_unique<YahtzeeGuaGuaKaLayer>());
    using Prize = YahtzeeGuaGuaKaPlayLayer::Prize;
    AppBase::getRunningScene()->add(
        std::make_unique<YahtzeeGuaGuaKaPlayLayer>(1001, Prize{5012, 1},
                                                   std::vector<Prize>{{"gold", 500}, {"diamonds", 10}, {2003, 1}}),
        101);
}
LOOK(dice_card_buy, "yahtzee/scratch/buy")
{
    logIn();
    openHall(std::make_unique<YahtzeeGuaguakaBuyNode>(1002));
}
LOOK(dice_card_show, "yahtzee/scratch/show")
{
    logIn();
    openHall(std::make_unique<YahtzeeGuaguakaShowNode>(1002));
}
