#include "app/product/baloot/BalootLobby.h"

#include "app/MyApp.h"
#include "app/product/baloot/config/BalootConfigHelp.h"
#include "app/product/baloot/views/Animations.h"
#include "app/utils/common/Formats.h"
#include "app/utils/common/JsonValues.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/common/SoundType.h"
#include "app/utils/models/UserData.h"
#include "app/utils/views/lobby/LobbyStyle.h"
#include "engine/io/Json.h"
#include "engine/layout/Puppet.h"
#include "engine/nodes/Progress.h"
#include "engine/scene/Stage.h"

namespace baloot {

namespace {

using nlohmann::json;

/// The tag of the profile's friend button, by which the tutorial finds it.
constexpr int kFriendTag = 3016;

SettingsStyle settings()
{
    const auto hearAgain = [](bool on) {
        if (on)
            SoundType::BALOOT_EFFECT(BalootSound::Click);
    };
    SettingsStyle style;
    style.switches = {{SoundSwitch::Baloot, "SOUND", "sound", hearAgain},
                      {"isBalootVibration", "NOTIFICATION", "vibration"}};
    style.click = [] { SoundType::BALOOT_EFFECT(BalootSound::Click); };
    style.rules = "GAME_RULES";
    style.help = "BALOOT_HELP_PAGE_HELP";
    return style;
}

RulesStyle rules()
{
    using Row = RulesStyle::Row;
    std::vector<Row> rows;
    const auto say = [&](Row::Kind kind, std::initializer_list<int> texts) {
        for (int text : texts)
            rows.push_back({kind, "GAME_GUIZE_" + std::to_string(text)});
    };
    say(Row::Heading, {1, 2, 3});
    say(Row::Text, {4, 5, 6, 7});
    say(Row::Heading, {8});
    say(Row::Text, {9, 10});
    say(Row::Heading, {11});
    say(Row::Text, {12, 13, 14, 15, 16, 17});
    say(Row::Heading, {18});
    say(Row::Text, {19, 20});
    say(Row::Heading, {21});
    rows.push_back({Row::Table,
                    "",
                    {{"GAME_GUIZE_31", "GAME_GUIZE_32"},
                     {"J", "20", "A", "11"},
                     {"9", "14", "10", "10"},
                     {"A", "11", "K", "4"},
                     {"10", "10", "Q", "3"},
                     {"K", "4", "J", "2"},
                     {"Q", "3", "9", "0"},
                     {"8", "0", "8", "0"},
                     {"7", "0", "7", "0"}}});
    say(Row::Text, {27});
    say(Row::Heading, {26});
    say(Row::Text, {22, 23, 24, 25});
    say(Row::Heading, {33});
    constexpr struct {
        int name, first, second, picture;
    } kProjects[] = {{34, 41, 42, 1}, {35, 43, 44, 2}, {36, 45, 46, 3}, {37, 45, 46, 4},
                     {38, 45, 47, 5}, {39, 48, 49, 5}, {40, 50, 42, 6}};
    for (const auto& [name, first, second, picture] : kProjects) {
        say(Row::Heading, {name});
        rows.push_back({Row::Picture, "baloot_setting_rule_0" + std::to_string(picture)});
        say(Row::Text, {first, second});
    }
    say(Row::Text, {28, 29, 30});

    RulesStyle style;
    style.title = "GAME_RULES";
    style.pages = {{"", std::move(rows)}};
    return style;
}

ProfileStyle::Value day(const char* field)
{
    return [field](const json& player) -> std::string {
        if (toInteger(player, field) <= 0)
            return "-";
        const std::string time = timeFormat(std::time_t(toInteger(player, field)));
        return time.substr(0, time.find(' '));
    };
}

void showExperience(Node& place, const json& player)
{
    if (toInteger(player, "playerId") != app->userData->playerId)
        return;
    const LevelExp exp = BalootConfigHelp::getCurExp(int(app->userData->getExp()));
    Node* experience = place.add(Layout::loadNode("layout/baloot/Experience.csb"));
    showText(*experience, "caption", BalootConfigHelp::getTip("EXPERIENCE"), 200);
    showText(*experience, "exp", exp.span ? std::to_string(exp.gained) + "/" + std::to_string(exp.span) : "--/--");
    experience->find<Progress>("bar")->setPercent(exp.span > 0 ? 100 * float(exp.gained) / float(exp.span) : 100);
}

ProfileStyle profile()
{
    ProfileStyle style;
    style.facts = {{"LEVEL", ProfileStyle::number("lv")},
                   {"SIGNATURE_UP", ProfileStyle::name("CHENG_HAO", "lv")},
                   {"REGISTRATION_TIME", day("reg_time")},
                   {"THE_LAST_LOGIN", day("last_login_time")}};
    style.figures = {{"WIN_GOLD_COINS", ProfileStyle::amount("total_earning"), "lobby_coins"},
                     {"WIN", ProfileStyle::number("win_num"), "lobby_fire"},
                     {"MEILIZHI", ProfileStyle::amount("flower_num"), "lobby_rose"}};
    style.ownFigures = {{"EXISTING_GOLD_COINS", ProfileStyle::amount("gold"), "lobby_coin"}};
    style.games = [](const json& player) {
        const long long won = toInteger(player, "win_num");
        return ProfileStyle::Games{won, won + toInteger(player, "fail_num")};
    };
    style.gamesWon = "VICTORY_FAILURE";
    style.winRate = "WIN";
    style.treasures = showExperience;
    style.friendTag = kFriendTag;
    style.hasSex = true;
    style.closesBeside = ProfileStyle::Own;
    style.mute = "SHIELD";
    style.unmute = "UNSHIELD";
    style.mutesAnywhere = true;
    return style;
}

StoreStyle store()
{
    StoreStyle style;
    style.sell("COIN_STORE", BalootConfigHelp::getShopGoldList, "GEM_STORE", BalootConfigHelp::getShopDiamondList,
               &BalootShopPack::baloot_icon);
    style.currency = "$";
    return style;
}

OfferStyle offer()
{
    OfferStyle style;
    style.pack = {"#baloot_first_newyear.png", "BALOOT_LIBAO_MIAOSHU1", "#baloot_first_recharge_nums_20.png",
                  "BALOOT_LIBAO_MIAOSHU2", "BALOOT_LIBAO_MIAOSHU3"};
    style.festival = style.pack;
    style.festival.title = "#baloot_zsj_recharge_title.png";
    style.festivalProduct = 15;
    style.firstPurchase = {"#baloot_first_title.png", "SHOUCHONG_NEIRONG1", "#baloot_first_recharge_nums.png",
                           "SHOUCHONG_NEIRONG2", "SHOUCHONG_NEIRONG3"};
    return style;
}

MailStyle mail()
{
    MailStyle style;
    style.title = "MAIL_BOX";
    style.letter = "";
    style.deleteAll = "DELETE_MESSAGES";
    return style;
}

} // namespace

void describeLobby(LobbyStyle& style)
{
    style.layouts = "baloot";
    style.header.levelText = "COMMON_LEVEL";
    style.header.nameWidth = 120;
    style.header.diamonds = "sign_diamonds_bg";
    style.ante = {"ttf_gold", "Gold"};
    style.removed = "BALOTE_TIP_LEFT";
    style.store = store();
    style.shortage.goesWhenAnswered = true;
    style.offer = offer();
    style.settings = settings();
    style.rules = rules();
    style.profile = profile();
    style.league.prizesTitle = "PRIZES";
    style.league.pointsTitle = "POINT";
    style.league.closesBeside = true;
    style.league.logs.countsLocked = false;
    style.levelUp.sound = "sound/baloot/baloot_upgrade.mp3";
    style.levelUp.reached = "CONGRATULATIONS_LEVEL";
    style.levelUp.levels = BalootConfigHelp::getLevelConfig;
    style.levelUp.celebrate = [](Node& scene) {
        constexpr float kAboveMiddle = 300;
        const Size screen = Stage::get().size();
        auto* burst = scene.add<Puppet>(animationFile("anim_jiesuan"));
        burst->setPosition(screen.width / 2, screen.height / 2 + kAboveMiddle);
        burst->play(1);
    };
    style.mail = mail();
}

} // namespace baloot
