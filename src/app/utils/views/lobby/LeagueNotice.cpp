#include "app/utils/views/lobby/LeagueNotice.h"

#include "app/MyApp.h"
#include "app/utils/common/Placeholders.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/models/UserData.h"
#include "app/utils/views/lobby/League.h"
#include "engine/nodes/Sprite.h"

namespace {

/// What UserData returns in place of a league when there is no news to tell.
constexpr int kNothing = 7;
/// The value to set in UserData so that it returns kNothing: its setters add 1.
constexpr int kTold = 6;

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
    const char* message = now < before ? "DEMOTE_MSG" : now == before ? "YOU_STAY_IN" : "PROMOTE_MSG";
    showText(
        panel(), "ranking_ttf",
        fillMarkers(LobbyStyle::text(message), {{"LEAGUE", LobbyStyle::text(style_.league + std::to_string(league))}}));
    part<Sprite>("league_bg").setPicture(signOf(league + 1));
    part<Sprite>("league_bg2").setPicture(signOf(before));
    showText(part("btn_sure"), "ttf", LobbyStyle::text(style_.back));
    if (now == before) {
        for (const char* name : {"league_bg2", "swall"})
            part(name).setVisible(false);
        for (const char* name : {"league_bg", "glow"})
            part(name).setPosition(panel().size().width / 2, part(name).position().y);
    }
    user.setCurrentRrankingIndex(kTold);
    user.setLastRankingIndex(kTold);
}
