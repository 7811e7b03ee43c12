#include "app/MyApp.h"
#include "app/host/DesktopHost.h"
#include "app/product/ludo/config/LudoConfigHelp.h"
#include "app/product/ludo/views/popup/LudoPlayInfoView.h"
#include "app/product/ludo/views/popup/LudoPopUpRewardDialog.h"
#include "app/utils/models/UserData.h"
#include "app/utils/views/guide/GuideDialog.h"
#include "app/utils/views/guide/GuideOverlay.h"
#include "app/utils/views/lobby/CodePopup.h"
#include "app/utils/views/lobby/LanguageChoice.h"
#include "app/utils/views/lobby/League.h"
#include "app/utils/views/lobby/LeagueNotice.h"
#include "app/utils/views/lobby/LeaguePages.h"
#include "app/utils/views/lobby/LeaguePrize.h"
#include "app/utils/views/lobby/LevelUp.h"
#include "app/utils/views/lobby/MailBox.h"
#include "app/utils/views/lobby/Offer.h"
#include "app/utils/views/lobby/Profile.h"
#include "app/utils/views/lobby/Rules.h"
#include "app/utils/views/lobby/Settings.h"
#include "app/utils/views/lobby/Shortage.h"
#include "app/utils/views/lobby/Store.h"
#include "engine/io/Preferences.h"
#include "engine/nodes/Sheets.h"
#include "engine/scene/Stage.h"
#include "engine/ui/Button.h"
#include "looks/Look.h"
#include "looks/LudoRooms.h"
#include "looks/Sky.h"

// What lobbies open, in the style of the game that --game names.

namespace {

using nlohmann::json;

void prepare(Scene& scene)
{
    const int game = Platform::gameId;
    ludo::openRoom();
    Platform::gameId = game;
    UserData& user = *app->userData;
    user.updateInfo({{"username", "Layla"}, {"country_id", "AE"}, {"gold", 12500}, {"diamonds", 1250}},
                    {{"lv", 12},
                     {"exp", 900},
                     {"player2_win_num", 64},
                     {"player2_fail_num", 30},
                     {"player4_win_num", 41},
                     {"player4_fail_num", 20},
                     {"team_win_num", 23},
                     {"team_fail_num", 13},
                     {"win_streak", 5},
                     {"gold_ranking_index", 2},
                     {"bronze_num", 7},
                     {"silver_num", 4},
                     {"gold_num", 3},
                     {"diamond_num", 1},
                     {"total_earning", 98400},
                     {"petList", {5001, 5012, 5031}},
                     {"win_play_num", 21},
                     {"sum_play_num", 40},
                     {"friend_num", 12},
                     {"friend_ranking", 3},
                     {"win_num", 21},
                     {"fail_num", 19},
                     {"spy_win", 4},
                     {"civilian_win", 9},
                     {"sum_count", 20}});
    user.flower_num = 36;
    user.accountIcon = "fox.png";
    addSky(scene);
}

json stranger()
{
    json player = app->userData->getMyInfo();
    player.update({{"playerId", 7002},
                   {"aid", 43},
                   {"username", "عبدالرحمن بن سلمان الخالدي"},
                   {"icon", "lion.png"},
                   {"country_id", "SA"}});
    return player;
}

json ranking(int place)
{
    json players;
    for (int i = 1; i <= 30; ++i) {
        const ludo::Face& face = ludo::kFaces[i == place ? 0 : 1 + i % 3];
        players.push_back({{"playerId", face.id},
                           {"username", face.name},
                           {"icon", std::string(face.picture) + ".png"},
                           {"country_id", i % 2 ? "SA" : "CN"},
                           {"lv", 31 - i},
                           {"sum_gold", 98400 - 3100 * i}});
    }
    constexpr int kHours = 62;
    return {{"ranking", players}, {"next_award_time", kHours * 3600}, {"isHaveGift", 1}, {"cj_switch", 1}};
}

void openMail(Scene& scene)
{
    constexpr int kRead = 2, kClaimed = 2;
    DesktopHost::answersAll = true;
    Platform::updateUserMail(Platform::SetMail, kRead, kClaimed, 1);
    MailBox::open(scene);
}

void openLetter(Scene& scene, const std::string& text, std::vector<std::pair<std::string, long long>> things)
{
    scene.add<Letter>(MailItem{1, true, int(things.empty()), "A letter for you", text, 500, 30, std::move(things)},
                      nullptr, nullptr);
}

void openPack(Scene& scene)
{
    app->userData->gift_id = 21;
    app->userData->gift_awards = json::array({json::array({"diamonds", 300})});
    Offer::open(scene);
}

/// Enters the hall, and buys there what a popup sells.
void buy(const std::function<const Node*(Node& hall)>& open, const char* button)
{
    app->userData->refuseGuide();
    app->enterHall();
    Stage::get().advance(0);
    DesktopHost::answersAll = true;
    const Node* shop = open(*AppBase::getRunningScene());
    play(1);
    tap(*shop->find(button));
}

void buyPack(Scene&)
{
    // What an earlier look has paid for would still be waited for.
    Preferences::remove("paid_" + std::to_string(app->userData->playerId));
    app->userData->gift_id = 21;
    app->userData->gift_awards = json::parse(R"([["gold", 50000], ["diamonds", 1000]])");
    buy([](Node& hall) { return Offer::open(hall); }, "btn_sure");
}

void openLeague(Scene& scene)
{
    SERVERTIME = 1;
    scene.add<League>(ranking(12));
}

void openLeagueNotice(Scene& scene, int before)
{
    app->userData->setLastRankingIndex(before);
    app->userData->setCurrentRrankingIndex(2);
    LeagueNotice::open(scene);
}

void pointAtButton(Scene& scene)
{
    Sheets::use(scene, "common/kit");
    auto* button = scene.add<Button>("#kit_btn_green.png");
    button->setPosition(Stage::get().size().width / 2, 500);
    button->setTag(70);
    GuideStep hint = *LudoConfigHelp::getGuideById(70);
    hint.tag = 70;
    scene.add(std::make_unique<GuideOverlay>(hint, GuideOverlay::Manner{true, true}), 200);
}

const std::pair<const char*, void (*)(Scene& scene)> kPopups[] = {
    {"lobby/store", [](Scene& scene) { Store::open(scene); }},
    {"lobby/store/paid", [](Scene&) { buy([](Node& hall) { return Store::open(hall); }, "btn_price"); }},
    {"lobby/store/diamonds", [](Scene& scene) { Store::open(scene, Store::Diamonds); }},
    {"lobby/store/boosters", [](Scene& scene) { Store::open(scene, Store::More); }},
    {"lobby/shortage", [](Scene& scene) { Shortage::open(scene); }},
    {"lobby/shortage/poor",
     [](Scene& scene) {
         app->userData->setGold(100);
         Shortage::open(scene);
     }},
    {"lobby/shortage/diamonds", [](Scene& scene) { Shortage::open(scene, Shortage::Diamonds); }},
    {"lobby/offer", [](Scene& scene) { Offer::open(scene); }},
    {"lobby/offer/pack", openPack},
    {"lobby/offer/pack/paid", buyPack},
    {"lobby/code", [](Scene& scene) { scene.add<CodePopup>("ENTER_GAME_JOIN_CODE", nullptr); }},
    {"lobby/settings", [](Scene& scene) { Settings::open(scene); }},
    {"lobby/language", [](Scene& scene) { LanguageChoice::open(scene); }},
    {"lobby/rules", [](Scene& scene) { Rules::open(scene); }},
    {"lobby/profile", [](Scene& scene) { Profile::open(scene); }},
    {"lobby/profile/other", [](Scene& scene) { scene.add<Profile>(stranger(), [] {}); }},
    {"lobby/profile/ranked", [](Scene& scene) { scene.add<Profile>(stranger()); }},
    {"lobby/profile/waiting",
     [](Scene& scene) {
         scene.add<Profile>(
             json{{"playerId", 7}, {"username", "Layla"}}, [] {}, false);
     }},
    {"lobby/mail", openMail},
    {"lobby/mail/letter", [](Scene& scene) { openLetter(scene, "You were among the first ten. Well played!", {}); }},
    {"lobby/mail/letter/long",
     [](Scene& scene) {
         Platform::gameId = GAME_YAHTZEE_ID;
         openLetter(scene,
                    "Three new pets have come to the island, and one of them wants to meet you. Feed it well, take it "
                    "along to your next match, and it will bring you luck.",
                    {{"5001", 1}, {"1001", 3}});
     }},
    {"lobby/league", openLeague},
    {"lobby/league/locked", [](Scene& scene) { scene.add<LeagueLocked>(); }},
    {"lobby/league/locked-festival",
     [](Scene& scene) {
         beginFestival();
         scene.add<LeagueLocked>();
     }},
    {"lobby/league/pages", [](Scene& scene) { LeaguePages::open(scene); }},
    {"lobby/league/prize",
     [](Scene& scene) {
         scene.add<LeaguePrize>(json{{"last_ranking_index", 2}, {"last_ranking", 3}, {"diamonds_add", 700}});
     }},
    {"lobby/league/notice", [](Scene& scene) { openLeagueNotice(scene, 1); }},
    {"lobby/league/notice/down", [](Scene& scene) { openLeagueNotice(scene, 3); }},
    {"lobby/league/notice/stay", [](Scene& scene) { openLeagueNotice(scene, 2); }},
    {"lobby/level-up", [](Scene& scene) { LevelUp::open(scene); }},
    {"ludo/reward", [](Scene& scene) { scene.add<ludo::LudoPopUpRewardDialog>(500, 0); }},
    {"ludo/statistics", [](Scene& scene) { scene.add<ludo::LudoPlayInfoView>(stranger()); }},
    {"ludo/guide", pointAtButton},
    {"ludo/guide-dialog",
     [](Scene& scene) {
         scene.add<GuideDialog>(std::vector<std::string>{"LUDO_GUID_DIALOGUE1", "LUDO_GUID_DIALOGUE70"});
     }},
};

[[maybe_unused]] const bool added = [] {
    for (const auto& [name, open] : kPopups)
        Look::add(name, [open = open](Scene& scene) {
            prepare(scene);
            open(scene);
        });
    return true;
}();

} // namespace
