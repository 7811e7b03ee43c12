#include "app/product/yahtzee/YahtzeeLobby.h"

#include "app/MyApp.h"
#include "app/product/yahtzee/config/YahtzeeConfigHelp.h"
#include "app/product/yahtzee/views/common/PetHead.h"
#include "app/utils/common/Numbers.h"
#include "app/utils/models/UserData.h"
#include "app/utils/views/lobby/LobbyStyle.h"

#include <algorithm>

namespace yahtzee {

namespace {

using nlohmann::json;

SettingsStyle settings()
{
    SettingsStyle style;
    style.switches = {{"yahtzeeSettingSound", "SOUND", "sound"},
                      {"yahtzeemusic", "MUSIC", "music",
                       [](bool on) {
                           if (!on)
                               stopAllYahtzeeMusic();
                       }},
                      {"yahtzeesettingvibration", "VIBRATION", "vibration"},
                      {"yahtzeesettinggamechat", "GAME_CHAT", "chat"}};
    style.click = [] { playYahtzeeEffect("click"); };
    style.help = "YA_HELP_PAGE_HELP";
    return style;
}

/// Side by side, smaller when there are many.
void showPets(Node& place, const json& player)
{
    constexpr float kPitch = 110, kPetHead = 140;
    const std::vector<int> pets = toIntegers(decodedJson(fieldOf(player, "petList")));
    if (pets.empty())
        return;
    const float pitch = std::min(kPitch, place.size().width / float(pets.size()));
    float x = (place.size().width - pitch * float(pets.size() - 1)) / 2;
    for (int pet : pets) {
        Node* head = place.add<PetHead>(pet);
        head->setPosition(x, place.size().height / 2);
        head->setScale(0.9f * pitch / kPetHead);
        x += pitch;
    }
}

ProfileStyle profile()
{
    ProfileStyle style;
    style.facts = {{"YAHTZEE_MYINFO_LEVEL", ProfileStyle::number("lv")},
                   {"YAHTZEE_MYINFO_SIGNATURE_UP", ProfileStyle::name("CHENG_HAO", "lv")},
                   {"YAHTZEE_MYINFO_LEAGUE_CT", ProfileStyle::name("YA_LEAGUE_0", "gold_ranking_index")},
                   {"PLAYER_ID", ProfileStyle::number("playerId")}};
    style.figures = {{"YAHTZEE_MYINFO_TOTAL_EARN", ProfileStyle::amount("total_earning")},
                     {"MEILIZHI", ProfileStyle::number("flower_num"), "lobby_rose"}};
    style.games = [](const json& player) {
        return ProfileStyle::Games{toInteger(player, "win_play_num"), toInteger(player, "sum_play_num")};
    };
    style.gamesWon = "YAHTZEE_MYINFO_GAMES_WON";
    style.winRate = "YAHTZEE_MYINFO_WIN_RATE";
    style.treasures = showPets;
    style.own = [] { return app->userData->getYahtzeeMyInfo(); };
    style.gift = "SEND_GIFT";
    return style;
}

LeagueStyle league()
{
    LeagueStyle style;
    style.league = "YA_LEAGUE_0";
    style.endsIn = "YA_PVE_ENDS_IN";
    style.days = "YA_PVE_DAYS";
    style.hours = "YA_PVE_HRS";
    style.minutes = "YA_PVE_MIN";
    style.seconds = "YA_PVE_SECOND";
    style.logs = {15, 0, 16, 17, 0};
    style.prizesTitle = "YA_PVE_HELP_PRIZES";
    style.prizes = YahtzeeConfigHelp::getGroupRank;
    style.pointPrizes = YahtzeeConfigHelp::getGroupRankPoint;
    style.claim = "YA_ACH_RECIVED_RECEIVED";
    style.back = "YA_BACK";
    return style;
}

LevelUpStyle levelUp()
{
    LevelUpStyle style;
    style.sound = "level-up";
    style.ok = "KJY_OK";
    style.share = "YA_SHARE";
    style.levels = YahtzeeConfigHelp::getLevelConfig;
    style.showPet = [](Node& place, int pet) { place.add<PetHead>(pet); };
    return style;
}

StoreStyle store()
{
    StoreStyle style;
    style.sheets = {"yahtzee_shop"};
    style.pages = {{"YA_SHOP_GOLDSHOP", "#lobby_coin.png",
                    StoreStyle::packsOf(YahtzeeConfigHelp::getShopGoldList, &YahtzeeShopPack::ya_icon)},
                   {"YA_SHOP_DIAMONDSHOP", "#lobby_gem.png",
                    StoreStyle::packsOf(YahtzeeConfigHelp::getShopDiamondList, &YahtzeeShopPack::ya_icon)}};
    return style;
}

} // namespace

void describeLobby(LobbyStyle& style)
{
    style.layouts = "yahtzee";
    style.store = store();
    style.settings = settings();
    style.profile = profile();
    style.league = league();
    style.levelUp = levelUp();
}

} // namespace yahtzee
