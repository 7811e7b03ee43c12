#include "app/utils/views/lobby/LeagueNotice.h"

#include "app/Game.h"
#include "app/MyApp.h"
#include "app/utils/common/Placeholders.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/models/UserData.h"
#include "app/utils/views/lobby/League.h"
#include "engine/layout/Puppet.h"
#include "engine/nodes/Sprite.h"

namespace {

/// What UserData returns in place of a league when there is no news to tell.
constexpr int kNothing = 7;
/// The value to set in UserData so that it returns kNothing: its setters add 1.
constexpr int kTold = 6;
constexpr float kRibbonWidth = 440;

/// How the notice tells where last week has led the player, and the text on its button.
struct Way {
    const char *movement, *title, *message;
    std::string button;
};

std::string signOf(int league)
{
    return "#lhi_level_" + std::to_string(league) + ".png";
}

} // namespace

LeagueNotice* LeagueNotice::open(Node& over, int z)
{
    const UserData& user = *app->userData;
    const bool isNews = user.getCurrentRrankingIndex() != kNothing && user.getLastRankingIndex() != kNothing;
    if (!isNews || user.getLevel() < LeagueLocked::kFirstLevel)
        return nullptr;
    return over.add(std::make_unique<LeagueNotice>(), z);
}

void LeagueNotice::onEnter()
{
    LobbyPopup::open(LobbyStyle::layout("LeagueNotice"), "bg", "btn_sure");
    UserData& user = *app->userData;
    const int league = user.gold_ranking_index, now = user.getCurrentRrankingIndex(),
              before = user.getLastRankingIndex();
    const Way way = now < before    ? Way{"down", "LEAGUE_NEW_WEEK", "DEMOTE_MSG", style_.back}
                    : now == before ? Way{"stay", "LEAGUE_NEW_WEEK", "YOU_STAY_IN", style_.back}
                                    : Way{"up", "LEAGUE_UP", "PROMOTE_MSG", "OK"};
    say("ttf_title", way.title, kRibbonWidth);
    showText(panel(), "ranking_ttf",
             fillMarkers(LobbyStyle::text(way.message),
                         {{"LEAGUE", LobbyStyle::text(style_.league + std::to_string(league))}}));
    showText(part("btn_sure"), "ttf", LobbyStyle::text(way.button));
    auto* badges = part("badges").add<Puppet>("animate/lobby/league.ExportJson");
    badges->setScale(UserData::isArLanguage() ? -1 : 1, 1);
    part<Sprite>("league_bg").setPicture(signOf(league + 1));
    part<Sprite>("league_bg2").setPicture(signOf(before));
    for (const char* name : {"league_bg2", "swall"})
        part(name).setVisible(now != before);
    badges->play(way.movement);
    part("rays").setVisible(now > before);
    if (now > before)
        Game::current().sounds.play(LobbyStyle::current().levelUp.sound);
    user.setCurrentRrankingIndex(kTold);
    user.setLastRankingIndex(kTold);
}
