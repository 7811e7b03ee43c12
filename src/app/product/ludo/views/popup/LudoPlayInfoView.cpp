#include "app/product/ludo/views/popup/LudoPlayInfoView.h"

#include "app/utils/common/ShowText.h"

namespace ludo {

void LudoPlayInfoView::onEnter()
{
    const ProfileStyle& style = LobbyStyle::current().profile;
    const ProfileStyle::Games games = style.games(player_);
    const ProfileStyle::Figure lines[] = {
        {"SIGNATURE_UP", ProfileStyle::name("CHENG_HAO", "lv")},
        {"TOTAL_EARN", ProfileStyle::number("total_earning")},
        {"WEEK_EARNING", ProfileStyle::number("sum_gold")},
        {"GAMES_WON", [&](const auto&) { return ProfileStyle::wonOf(games); }},
        {"WIN_RATE", [&](const auto&) { return ProfileStyle::rateOf(games); }},
        {"2_PLAYER_WINS", ProfileStyle::number("player2_win_num")},
        {"4_PLAYER_WINS", ProfileStyle::number("player4_win_num")},
        {"TEAM_WINS", ProfileStyle::number("team_win_num")},
        {"WIN_STREAK", ProfileStyle::number("win_streak")},
    };
    constexpr float kCaptionWidth = 300, kValueWidth = 230;
    LobbyPopup::open("layout/ludo/Layer_Ludo_Rank_PlayInfo.csb", "bg", "btn_back");
    say("title", "INFO", kTitleWidth);
    int number = 0;
    for (const ProfileStyle::Figure& line : lines) {
        const std::string name = "Text_0" + std::to_string(++number) + "_";
        showText(panel(), "ttf_" + name, LobbyStyle::text(line.caption), kCaptionWidth);
        showText(panel(), name, line.value(player_), kValueWidth);
    }
}

} // namespace ludo
