#include "app/product/guess/GuessLobby.h"

#include "app/MyApp.h"
#include "app/product/guess/config/GuessConfigHelp.h"
#include "app/product/guess/model/GameUser.h"
#include "app/utils/common/Sounds.h"
#include "app/utils/models/UserData.h"
#include "app/utils/views/lobby/LobbyStyle.h"

#include <set>

namespace guess {

namespace {

SettingsStyle settings()
{
    SettingsStyle style;
    style.switches = {{SoundSwitch::Guess, "SOUND", "sound"}, {"guessVibration", "GUESS_NOTIFICATION", "vibration"}};
    style.click = [] {};
    style.rules = "RULE";
    style.help = "GU_HELP_PAGE_HELP";
    return style;
}

RulesStyle rules()
{
    using Row = RulesStyle::Row;
    constexpr int kRows = 13;
    const std::set<int> headings{1, 3, 5, 8, 13};
    const std::vector<std::string> tools{"draw_hall_sign_pen",    "draw_hall_sign_color", "draw_hall_sign_floor",
                                         "draw_hall_sign_eraser", "draw_hall_rule_undo",  "draw_hall_rule_redo"};
    const auto key = [](int number) { return "GAME_GUIZHE" + std::to_string(number); };
    RulesStyle::Page page;
    for (int row = 1; row <= kRows; ++row)
        page.rows.push_back({headings.count(row) ? Row::Heading : Row::Text, key(row)});
    for (size_t i = 0; i < tools.size(); ++i) {
        page.rows.push_back({Row::Picture, tools[i]});
        page.rows.push_back({Row::Text, key(kRows + 1 + int(i))});
    }
    RulesStyle style;
    style.title = "RULE";
    style.pages = {page};
    return style;
}

/// The profile card. Only the player's own card shows gold and gems, and of the gold only what can be spent now.
ProfileStyle profile()
{
    ProfileStyle style;
    style.hasSex = true;
    style.figures = {{"GUESS_FLOWERS", ProfileStyle::amount("flower_num"), "lobby_rose"}};
    style.ownFigures = {{"GUESS_GOLD", ProfileStyle::amount("gold"), "lobby_coin"},
                        {"GUESS_GEMS", ProfileStyle::amount("diamonds"), "lobby_gem"}};
    style.own = [] {
        nlohmann::json player = app->userData->getMyInfo();
        if (const auto* room = dynamic_cast<const GameUser*>(app->gameUser.get()))
            player["gold"] = room->getMyGold();
        return player;
    };
    style.gift = "SEND_GIFT";
    style.hasLeague = false;
    style.closesBeside = ProfileStyle::Everybodys;
    return style;
}

StoreStyle store()
{
    StoreStyle style;
    style.sell("GUESS_SHOP", GuessConfigHelp::getShopGoldList, "GUESS_SHOP", GuessConfigHelp::getShopDiamondList,
               &GuessShopPack::guess_icon);
    style.closesWhenPaid = false;
    style.log = 0;
    return style;
}

ShortageStyle shortage()
{
    ShortageStyle style;
    style.hasVideos = false;
    style.otherGold = [] { return app->userData->getGold() >= GameUser::kReserve ? "" : "GUESS_TIP24"; };
    return style;
}

} // namespace

void describeLobby(LobbyStyle& style)
{
    style.layouts = "guess";
    style.settings = settings();
    style.rules = rules();
    style.profile = profile();
    style.store = store();
    style.shortage = shortage();
}

} // namespace guess
