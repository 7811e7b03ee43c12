#include "app/product/spy/SpyLobby.h"

#include "app/product/spy/config/SpyConfigHelp.h"
#include "app/utils/common/JsonValues.h"
#include "app/utils/views/lobby/LobbyStyle.h"
#include "engine/io/Json.h"

namespace spy {

namespace {

using nlohmann::json;

SettingsStyle settings()
{
    SettingsStyle style;
    style.switches = {{SoundSwitch::Spy, "SPY_SOUND", "sound"}, {"spySettingVibration", "SPY_VIBRATION", "vibration"}};
    style.rules = "RULE";
    return style;
}

RulesStyle rules()
{
    using Row = RulesStyle::Row;
    RulesStyle style;
    style.title = "SPY_GAME_RULE";
    style.pages = {{"",
                    {{Row::Heading, "AUTO_SPY_RULE_ITEM1"},
                     {Row::Text, "AUTO_SPY_RULE_ITEM2"},
                     {Row::Heading, "AUTO_SPY_RULE_ITEM3"},
                     {Row::Text, "AUTO_SPY_RULE_ITEM4"},
                     {Row::Text, "AUTO_SPY_RULE_ITEM5"},
                     {Row::Picture, "spy_rule1"},
                     {Row::Heading, "AUTO_SPY_RULE_ITEM6"},
                     {Row::Text, "AUTO_SPY_RULE_ITEM7"},
                     {Row::Picture, "spy_rule2"},
                     {Row::Text, "AUTO_SPY_RULE_ITEM22"},
                     {Row::Picture, "spy_rule3"},
                     {Row::Text, "AUTO_SPY_RULE_ITEM8"},
                     {Row::Picture, "spy_rule4"},
                     {Row::Warning, "AUTO_SPY_RULE_ITEM9"},
                     {Row::Heading, "AUTO_SPY_RULE_ITEM10"},
                     {Row::Text, "AUTO_SPY_RULE_ITEM11"},
                     {Row::Text, "AUTO_SPY_RULE_ITEM12"}}}};
    return style;
}

ProfileStyle profile()
{
    ProfileStyle style;
    style.hasSex = true;
    style.figures = {{"SPY_CHARM", ProfileStyle::amount("flower_num"), "lobby_rose"}};
    style.ownFigures = {{"SPY_GOLD", ProfileStyle::amount("gold"), "lobby_coin"},
                        {"SPY_DIAMONDS", ProfileStyle::amount("diamonds"), "lobby_gem"}};
    style.wins = {{"CIVILIAN_WIN", ProfileStyle::number("civilian_win"), "spy_game_civilians"},
                  {"SPY_WIN", ProfileStyle::number("spy_win"), "spy_game_spies"}};
    style.games = [](const json& player) {
        return ProfileStyle::Games{toInteger(player, "spy_win") + toInteger(player, "civilian_win"),
                                   toInteger(player, "sum_count")};
    };
    style.gamesWon = "SPY_ALL_WINS";
    style.winRate = "SPY_ALL_WINS_RATE";
    style.gift = "SPY_GIFT";
    style.hasLeague = false;
    style.closesBeside = ProfileStyle::Everybodys;
    return style;
}

StoreStyle store()
{
    StoreStyle style;
    style.sell("SPY_GOLD", SpyConfigHelp::getShopGoldList, "SPY_DIAMONDS", SpyConfigHelp::getShopDiamondList,
               &SpyShopPack::spy_icon);
    style.currency = "";
    style.closesWhenPaid = false;
    style.log = 0;
    return style;
}

} // namespace

void describeLobby(LobbyStyle& style)
{
    style.layouts = "spy";
    style.settings = settings();
    style.rules = rules();
    style.profile = profile();
    style.store = store();
    style.shortage.hasVideos = false;
    style.removed = "SPY_REMOVED";
}

} // namespace spy
