#include "app/product/ludo/model/Account.h"
#include "app/product/ludo/model/Questions.h"
#include "app/product/ludo/views/common/GameAnimation.h"
#include "app/product/ludo/views/guide/LudoGuide.h"
#include "app/product/ludo/views/hall/Chest.h"
#include "app/product/ludo/views/hall/InvitePopup.h"
#include "app/product/ludo/views/hall/LudoCreateLayer.h"
#include "app/product/ludo/views/hall/LudoCreateOfflineLayer.h"
#include "app/product/ludo/views/hall/TeamPage.h"
#include "app/product/ludo/views/hall/TeamPopup.h"
#include "app/utils/common/Effects.h"
#include "app/utils/views/guide/GuideSlide.h"
#include "app/utils/views/lobby/CodePopup.h"
#include "app/utils/views/lobby/SpeedTip.h"
#include "engine/scene/Stage.h"
#include "looks/Look.h"
#include "looks/LudoRooms.h"
#include "looks/Sky.h"

using namespace ludo;

namespace {

constexpr const char* kAntes = R"({"limit": {"1": [1, 2, 3], "5": [4]},
                                   "ante_config": {"1": 100, "2": 500, "3": 1000, "4": 10000}})";

void logIn()
{
    openRoom();
    UserData& user = *app->userData;
    user.nickname = "Layla";
    user.accountIcon = "fox.png";
    user.country_id = "AE";
    user.setExp(3000);
    user.setLevel(12);
    user.gold_ranking_index = 2;
    user.setNewMailSign(2);
    json rows = json::array();
    for (const RoomCard& card : kRoomCards)
        rows.push_back({{"game_id", GAME_LUDO_ID}, {"hid", int(card.kind)}, {"ante_config", kAntes}});
    user.setHallData(rows);
    user.of<ludo::Account>().lastHall = FourPlayers;
    user.refuseGuide();
}

void enterHall(const std::function<std::unique_ptr<Node>()>& popup)
{
    GameEntryArgs args;
    args.isLogin = true;
    app->enterHall(args);
    Stage::get().advance(0);
    if (popup)
        AppBase::getRunningScene()->add(popup(), 1);
}

void openHall(const std::function<std::unique_ptr<Node>()>& popup = nullptr)
{
    logIn();
    enterHall(popup);
}

std::unique_ptr<Node> makeSetup(RoomKind kind)
{
    return std::make_unique<LudoCreateLayer>(app->userData->hall_data.at(size_t(kind - 1)));
}

void openSetup(RoomKind kind)
{
    openHall([kind] { return makeSetup(kind); });
}

GameEntryArgs someTeam()
{
    GameEntryArgs team;
    team.teamId = 482913;
    team.ante = 10000;
    team.playModel = Classic;
    return team;
}

void openFestiveHall(const std::function<std::unique_ptr<Node>()>& popup = nullptr)
{
    logIn();
    beginFestival();
    enterHall(popup);
}

} // namespace

LOOK(ludo_hall, "ludo/hall")
{
    openHall();
}
LOOK(ludo_hall_festival, "ludo/hall/festival")
{
    openFestiveHall();
}
LOOK(ludo_setup_festival, "ludo/hall/festival-setup")
{
    openFestiveHall([] { return makeSetup(FourPlayers); });
}
LOOK(ludo_create_two, "ludo/hall/two")
{
    openSetup(TwoPlayers);
}
LOOK(ludo_create_team, "ludo/hall/team")
{
    openSetup(TeamUp);
}
/// The founder's view, with what the server says of the team.
void showOwnTeam(const std::vector<TeamMember>& members)
{
    auto* popup = dynamic_cast<LudoCreateLayer*>(AppBase::getRunningScene()->search(
        [](const Node& node) { return dynamic_cast<const LudoCreateLayer*>(&node) != nullptr; }));
    delayCallBack(popup, 0.5f, [popup, members] { // once the popup has opened
        popup->showTeam(someTeam()).show(members);
    });
}
LOOK(ludo_team_alone, "ludo/hall/team/alone")
{
    openSetup(TeamUp);
    showOwnTeam({});
}
LOOK(ludo_team_complete, "ludo/hall/team/complete")
{
    openSetup(TeamUp);
    showOwnTeam({{kFaces[2].id, "panda.png"}});
}
LOOK(ludo_team_festival, "ludo/hall/festival-team")
{
    openFestiveHall([] { return makeSetup(TeamUp); });
    showOwnTeam({});
}
/// The view of a friend who has joined with the code, which they have typed in TEAM UP.
void showFriendsTeam(const GameEntryArgs& team, const std::vector<TeamMember>& members)
{
    openSetup(TeamUp);
    AppBase::getRunningScene()->add(std::make_unique<CodePopup>("ENTER_TEAMMATE_INVITE_CODE", nullptr), 1);
    AppBase::getRunningScene()->add(std::make_unique<TeamPopup>(team), 1)->page().show(members);
}
LOOK(ludo_team_joined, "ludo/hall/team/joined")
{
    showFriendsTeam(someTeam(), {{kFaces[2].id, "panda.png"}});
}
LOOK(ludo_team_left, "ludo/hall/team/left")
{
    showFriendsTeam(someTeam(), {});
}
LOOK(ludo_team_back, "ludo/hall/team/back")
{
    GameEntryArgs team;
    team.teamId = 482913;
    showFriendsTeam(team, {{}});
}
LOOK(ludo_create_four, "ludo/hall/four")
{
    openSetup(FourPlayers);
}
LOOK(ludo_create_private, "ludo/hall/private")
{
    openSetup(PrivateRoom);
}
LOOK(ludo_create_offline, "ludo/hall/one-device")
{
    openHall([] { return std::make_unique<LudoCreateOfflineLayer>(); });
}
LOOK(ludo_speed, "ludo/hall/booster")
{
    openHall();
    app->userData->setBuffTime(SERVERTIME + 90061);
    ViewBase& hall = *AppBase::getRunningScene();
    hall.add<SpeedTip>(*hall.find("sign_fly"), nullptr);
}
LOOK(ludo_chest, "ludo/hall/chest")
{
    openHall([] { return std::make_unique<Chest>(); });
}
LOOK(ludo_chest_waits, "ludo/hall/chest-waits")
{
    openHall([] {
        app->userData->online_gift_time = SERVERTIME + 3725;
        return std::make_unique<Chest>();
    });
}
/// The chest begins to open when the picture is taken.
LOOK(ludo_chest_opens, "ludo/hall/chest-opens")
{
    addSky(scene);
    auto* chest = scene.add<Puppet>(GameAnimation::fileOf("ludo_baoxiangkai"));
    chest->setPosition(Stage::get().size().width / 2, 500);
    chest->play("full");
    delayCallBack(chest, 1, [chest] { chest->play(1); });
}
LOOK(ludo_invite, "ludo/hall/invite")
{
    openHall([] { return std::make_unique<InvitePopup>(TeamUp, 482913, Classic, 500); });
}
LOOK(ludo_slide, "ludo/hall/slide")
{
    openHall();
    ViewBase& hall = *AppBase::getRunningScene();
    hall.add<GuideSlide>(*hall.find("btn_add_friend"), Rect{430, 600, 160, 160},
                         std::vector<std::string>{"INVITE_TO_FORM_TEAM"});
}
LOOK(ludo_hint, "ludo/hall/hint")
{
    logIn();
    app->userData->guide_no_force.clear();
    app->enterHall({});
}
/// A tap on `btn_sure` begins the practice.
LOOK(ludo_tutorial, "ludo/hall/tutorial")
{
    openHall();
    app->userData->setGuide(0);
    GuideController::begin<LudoGuide>();
    GuideController::current()->stepManage({0});
}
