#include "app/GameIds.h"
#include "app/Globals.h"
#include "app/MyApp.h"
#include "app/Platform.h"
#include "app/product/baloot/model/Account.h"
#include "app/product/baloot/views/guide/BalootGuide.h"
#include "app/product/baloot/views/hall/CodePad.h"
#include "app/product/baloot/views/hall/PrivateTable.h"
#include "app/product/baloot/views/popup/TableAlert.h"
#include "app/product/baloot/views/race/TournamentSignUp.h"
#include "app/product/baloot/views/rank/TournamentRules.h"
#include "app/product/baloot/views/rank/WeeklyRanking.h"
#include "app/utils/common/Effects.h"
#include "app/utils/models/UserData.h"
#include "engine/scene/Stage.h"
#include "looks/Look.h"
#include "looks/Room.h"

using namespace baloot;

namespace {

constexpr long long kPlayer = 7001;

void logIn()
{
    Platform::gameId = GAME_BALOOT_ID;
    app->userData = std::make_unique<UserData>(kPlayer, 42, "session");
    UserData& user = *app->userData;
    user.nickname = "Noor";
    user.setLevel(12);
    user.setGold(12500);
    user.setDiamonds(1250);
    user.gold_ranking_index = 2;
    user.setNewMailSign(2);
    user.setGuide(10);
    constexpr long long kStakes[] = {500, 2000, 10000, 50000};
    nlohmann::json halls = nlohmann::json::array(), players;
    for (int i = 0; i < 4; ++i)
        halls.push_back({{"game_id", GAME_BALOOT_ID}, {"hid", 20 + i}, {"ante", kStakes[i]}, {"hall_type", 1}});
    halls.push_back({{"game_id", GAME_BALOOT_ID}, {"hid", 25}, {"hall_type", 2}});
    user.setHallData(halls);
    auto& own = user.of<baloot::Account>();
    own.hallPlayers = {{"20", 1204}, {"21", 863}, {"22", 517}, {"23", 248}, {"25", 96}};
    own.setMatchInfo({{"match_id", 8}, {"begin_time", SERVERTIME + 2535}, {"enroll_gold", 500}});
    user.accountIcon = "cat.png";
    nlohmann::json best = nlohmann::json::array();
    long long id = kPlayer;
    for (const char* animal : {"cat", "lion", "panda", "tiger"}) {
        const std::string icon = std::string(animal) + ".png";
        giveFace(id, animal);
        if (id != kPlayer)
            best.push_back({{"playerId", id}, {"icon", icon}, {"username", animal}, {"lv", 9}});
        ++id;
    }
    own.champions = best;
}

using Popup = std::function<std::unique_ptr<Node>()>;

void enterHall(const Popup& popup)
{
    GameEntryArgs args;
    args.isLogin = true;
    app->enterHall(args);
    Stage::get().advance(0);
    if (popup)
        AppBase::getRunningScene()->add(popup(), 100);
}

void openHall(const Popup& popup = nullptr)
{
    logIn();
    enterHall(popup);
}

void openFestiveHall(const Popup& popup = nullptr)
{
    logIn();
    beginFestival();
    enterHall(popup);
}

} // namespace

LOOK(baloot_hall, "baloot/hall")
{
    openHall();
}
LOOK(baloot_hall_festival, "baloot/hall/festival")
{
    openFestiveHall();
}
LOOK(baloot_sign_up_festival, "baloot/hall/festival/tournament")
{
    openFestiveHall([] { return std::make_unique<TournamentSignUp>(); });
}
LOOK(baloot_private, "baloot/hall/private")
{
    openHall([] { return std::make_unique<PrivateTable>(app->userData->hall_data.at(4)); });
}
LOOK(baloot_code, "baloot/hall/code")
{
    openHall([] { return std::make_unique<CodePad>(); });
}
LOOK(baloot_sign_up, "baloot/hall/tournament")
{
    openHall([] { return std::make_unique<TournamentSignUp>(); });
}
std::unique_ptr<Node> signUpLate(bool isEnrolled)
{
    app->userData->of<baloot::Account>().setMatchInfo(
        {{"match_id", 9}, {"begin_time", SERVERTIME + 30}, {"enroll_gold", 500}, {"is_enroll", int(isEnrolled)}});
    return std::make_unique<TournamentSignUp>();
}
LOOK(baloot_sign_up_closed, "baloot/hall/tournament-closed")
{
    openHall([] { return signUpLate(false); });
}
LOOK(baloot_sign_up_soon, "baloot/hall/tournament-soon")
{
    openHall([] { return signUpLate(true); });
}
LOOK(baloot_reminder, "baloot/hall/reminder")
{
    openHall([] { return std::make_unique<TableAlert>("MatchBegin", 8); });
}
LOOK(baloot_tournament_rules, "baloot/hall/tournament-rules")
{
    openHall([] { return std::make_unique<TournamentRules>(); });
}
LOOK(baloot_weekly, "baloot/hall/ranking")
{
    openHall();
    auto* board = AppBase::getRunningScene()->add(std::make_unique<WeeklyRanking>(), 100);
    nlohmann::json players = nlohmann::json::array();
    for (int i = 0; i < 14; ++i)
        players.push_back({{"playerId", kPlayer + i % 4},
                           {"username", "Player " + std::to_string(i + 1)},
                           {"lv", 30 - i},
                           {"matchScore", 104 - 5 * i},
                           {"icon", "lion.png"}});
    board->show(players, app->userData->of<baloot::Account>().champions);
}
void leadTo(int last)
{
    openHall();
    app->userData->setGuide(0);
    constexpr float kBegun = 0.5f; // seconds until the tutorial has begun by itself
    delayCallBack(AppBase::getRunningScene(), kBegun, [last] {
        for (int point = 2; point <= last; ++point)
            GuideController::current()->stepManage({point});
    });
}
LOOK(baloot_guide, "baloot/hall/tutorial")
{
    leadTo(5);
}
LOOK(baloot_guide_end, "baloot/hall/tutorial/end")
{
    leadTo(8);
}
