#include "app/product/ludo/LudoLobby.h"

#include "app/Game.h"
#include "app/product/ludo/config/LudoConfigHelp.h"
#include "app/product/ludo/views/common/GameAnimation.h"
#include "app/product/ludo/views/guide/GuideAnchorTags.h"
#include "app/product/ludo/views/hall/Boosters.h"
#include "app/utils/common/JsonValues.h"
#include "app/utils/views/lobby/LobbyStyle.h"
#include "engine/io/Json.h"
#include "engine/scene/Stage.h"
#include "packages/mvc/AppBase.h"

namespace ludo {

namespace {

using nlohmann::json;

SettingsStyle settings()
{
    SettingsStyle style;
    style.switches = {{SoundSwitch::Ludo, "SOUND", "sound"},
                      {"music", "MUSIC", "music"},
                      {"settingvibration", "VIBRATION", "vibration"},
                      {"settinggamechat", "GAME_CHAT", "chat"}};
    style.help = "LUDO_HELP_PAGE_HELP";
    return style;
}

RulesStyle rules()
{
    constexpr auto Point = RulesStyle::Row::Point, Text = RulesStyle::Row::Text, Warning = RulesStyle::Row::Warning;
    RulesStyle style;
    style.pages = {{"CLASSIC",
                    {{Point, "C_LUDO_RULES_1"},
                     {Point, "C_LUDO_RULES_2"},
                     {Point, "C_LUDO_RULES_3"},
                     {Point, "C_LUDO_RULES_4"},
                     {Text, "C_LUDO_NOTE"}}},
                   {"MASTER",
                    {{Point, "K_LUDO_RULES_1"},
                     {Point, "K_LUDO_RULES_2"},
                     {Point, "K_LUDO_RULES_3"},
                     {Point, "K_LUDO_RULES_4"},
                     {Point, "K_LUDO_RULES_5"},
                     {Point, "C_LUDO_RULES_4"},
                     {Text, "C_LUDO_NOTE"}}},
                   {"QUICK", {{Point, "K_LUDO_RULES_1"}, {Point, "F_LUDO_RULES_1"}, {Point, "ALL_OTHER_SAME_CLASSIC"}}},
                   {"TEAM_UP",
                    {{Point, "TEAM_UP_RULES_1"},
                     {Point, "TEAM_UP_RULES_2"},
                     {Point, "TEAM_UP_RULES_3"},
                     {Point, "TEAM_UP_RULES_4"},
                     {Warning, "TEAM_UP_RULES_5"},
                     {Warning, "TEAM_UP_RULES_6"}}}};
    return style;
}

ProfileStyle profile()
{
    ProfileStyle style;
    style.facts = {{"LEVEL", ProfileStyle::number("lv")},
                   {"SIGNATURE_UP", ProfileStyle::name("CHENG_HAO", "lv")},
                   {"LEAGUE_CT", ProfileStyle::name("LEAGUE_0", "gold_ranking_index")},
                   {"PLAYER_ID", ProfileStyle::number("playerId")}};
    style.figures = {{"CURR_COINS", ProfileStyle::number("gold")},
                     {"TOTAL_EARN", ProfileStyle::number("total_earning")},
                     {"WIN_STREAK", ProfileStyle::number("win_streak")},
                     {"FLOWER_NUMS", ProfileStyle::number("flower_num")}};
    style.wins = {{"2_PLAYER_WINS", ProfileStyle::number("player2_win_num")},
                  {"4_PLAYER_WINS", ProfileStyle::number("player4_win_num")},
                  {"TEAM_WINS", ProfileStyle::number("team_win_num")}};
    style.games = [](const json& player) {
        ProfileStyle::Games games;
        for (const char* way : {"player2", "player4", "team"}) {
            const long long won = toInteger(player, (std::string(way) + "_win_num").c_str());
            games.won += won;
            games.played += won + toInteger(player, (std::string(way) + "_fail_num").c_str());
        }
        return games;
    };
    style.friendTag = GuideAnchorTags::AddFriend;
    return style;
}

StoreStyle store()
{
    StoreStyle style;
    style.sell("COIN_STORE", LudoConfigHelp::getShopGoldList, "GEM_STORE", LudoConfigHelp::getShopDiamondList,
               &LudoShopPack::icon);
    style.pages.push_back({"XP_STORE", "#lobby_boost.png", nullptr, makeBoosters});
    return style;
}

ShortageStyle shortage()
{
    ShortageStyle style;
    style.gold = {"NOT_ENOUGH_COINS", "LUDO_GOLD_NOT_ENOUGTH"};
    style.diamonds = {"NOT_ENOUGH_POTIONS", "UNDO_CONFIRM_MESSAGE"};
    style.watch = "LUDO_WATCH";
    style.reward = "LUDO_WATCH_FREE";
    style.goesWhenAnswered = true;
    return style;
}

void celebrate(Node& view)
{
    constexpr int kZ = 102;
    const Size screen = Stage::get().size();
    auto* fireworks = view.add(std::make_unique<Node>(), kZ);
    fireworks->setPosition(screen.width / 2, screen.height / 2);
    GameAnimation::cartoon(fireworks, "ludo_anim_firework", nullptr, [fireworks](Puppet&) { fireworks->remove(); });
}

OfferStyle offer()
{
    OfferStyle style;
    style.pack = {"#ludo_first_newyear.png", "LUDO_LIBAO_MIAOSHU1", "#ludo_first_recharge_nums_20.png",
                  "LUDO_LIBAO_MIAOSHU2"};
    style.festival = style.pack;
    style.festival.title = "#ludo_zsj_recharge_title.png";
    style.firstPurchase = {"#ludo_first_title_01.png", "SHOUCHONG_NEIRONG1", "#ludo_first_recharge_gift_nums.png",
                           "SHOUCHONG_NEIRONG2"};
    return style;
}

} // namespace

void describeLobby(LobbyStyle& style)
{
    style.store = store();
    style.shortage = shortage();
    style.offer = offer();
    style.settings = settings();
    style.rules = rules();
    style.profile = profile();
    style.league.prizes = LudoConfigHelp::getGroupRank;
    style.league.pointPrizes = LudoConfigHelp::getGroupRankPoint;
    style.levelUp.levels = LudoConfigHelp::getLevelConfig;
    style.levelUp.celebrate = celebrate;
}

} // namespace ludo
