#include "app/utils/views/lobby/LeaguePages.h"

#include "app/Game.h"
#include "app/Globals.h"
#include "app/utils/common/Formats.h"
#include "app/utils/common/Ink.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/views/common/AutoScrollView.h"
#include "engine/nodes/Label.h"

namespace {

constexpr const char* kLayouts[] = {"LeagueWelcome", "LeagueMoves", "LeaguePrizes", "LeaguePoints", "LeagueRules"};
constexpr const char* kLeagues[] = {"bronze_text",  "silver_text",  "gold_text",
                                    "diamond_text", "crystal_text", "titan_text"};
constexpr float kTitleWide = 600, kLeagueWidth = 230, kHeadWidth = 96, kCellWidth = 80;

const std::vector<GroupRank>& tableOf(const std::vector<GroupRank>& (*LeagueStyle::*table)())
{
    return Game::ownOrLudos([table](const Game& game) { return game.lobby.league.*table; })();
}

} // namespace

void LeaguePages::show(int page)
{
    const bool isFirst = childCount() == 0;
    removeChildren();
    LobbyPopup::open(LobbyStyle::layout(kLayouts[page]), "bg", "btn_back");
    if (style_.closesBeside)
        node_bg = &panel();
    if (!isFirst) {
        panel().stopActions();
        panel().setScale(1);
    }
    click("btn_next", [this, page] { show(page + 1); });
    click("btn_return", [this, page] { show(page - 1); });
    void (LeaguePages::*const fill[])()
        const = {&LeaguePages::fillWelcome, &LeaguePages::fillMoves, &LeaguePages::fillPrizes, &LeaguePages::fillPoints,
                 &LeaguePages::fillRules};
    (this->*fill[page])();
}

void LeaguePages::fillWelcome() const
{
    say("ttf_1", "LEAGUE_HEAD_1", kTitleWide);
    for (size_t league = 0; league < std::size(kLeagues); ++league)
        say(kLeagues[league], style_.league + std::to_string(league), kLeagueWidth);
}

void LeaguePages::fillMoves() const
{
    say("title_ttf", "LEAGUE_HEAD_2", kTitleWide);
    say("promote_ttf_title", "PROMOTE");
    say("safe_ttf_title", "SAFE");
    say("demote_ttf_title", "DEMOTE");
    say("promote_ttf", "LEAGUE_MSG_1");
    say("safe_ttf", "LEAGUE_MSG_2");
    say("demote_ttf", "LEAGUE_MSG_3");
}

void LeaguePages::fillPrizes() const
{
    say("title_ttf", style_.prizesTitle, kTitleWide);
    say("group_rank_text", "GROUP_RANK");
    fillTable(tableOf(&LeagueStyle::prizes));
}

void LeaguePages::fillPoints() const
{
    say("title_ttf", style_.pointsTitle, kTitleWide);
    say("group_rank_ttf", "GROUP_RANK");
    say("others_ttf", "OTHERS", kHeadWidth);
    fillTable(tableOf(&LeagueStyle::pointPrizes));
}

void LeaguePages::fillTable(const std::vector<GroupRank>& groups) const
{
    for (size_t line = 0; line < groups.size(); ++line) {
        const std::string name = "rank_num0" + std::to_string(line + 1);
        showText(panel(), name, groups[line].rank_num, kHeadWidth);
        const std::vector<int>& amounts = groups[line].rank_num_number;
        for (size_t league = 0; league < amounts.size(); ++league)
            showText(panel(), name + "_" + std::to_string(league + 1), NumberFormatInternational(amounts[league]),
                     kCellWidth);
    }
}

void LeaguePages::fillRules() const
{
    say("title_ttf", "IMP_INFO", kTitleWide);
    std::string text;
    for (const char* rule : {"IMP_LEAGUE_RULE_1", "IMP_LEAGUE_RULE_2", "IMP_LEAGUE_RULE_3", "LEAGUE_TITAN_INFO"})
        text += (text.empty() ? "" : "\n\n") + LobbyStyle::text(rule);
    Node& place = part("bg_inner");
    place.removeChildren();
    const Size size = place.size();
    auto* view =
        place.add<AutoScrollView>(Size{size.width - 50, size.height - 20}, LANGUAGE == "in" ? 24.f : 28.f, kInk);
    view->setPosition(size.width / 2, size.height / 2);
    view->setString(text);
}
