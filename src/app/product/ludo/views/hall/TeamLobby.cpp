#include "app/product/ludo/views/hall/TeamLobby.h"

#include "app/GameIds.h"
#include "app/MyApp.h"
#include "app/product/ludo/common/LudoEntries.h"
#include "app/product/ludo/common/RoomKind.h"
#include "app/product/ludo/config/LudoConfigHelp.h"
#include "app/product/ludo/model/Questions.h"
#include "app/product/ludo/model/Requests.h"
#include "app/utils/common/Formats.h"
#include "app/utils/seats/Seats.h"
#include "app/utils/views/match/PartnerSearch.h"
#include "app/utils/views/match/RoomEntry.h"

namespace ludo {

namespace {

void enter(GameEntryArgs args, TeamEntry entry)
{
    args.hid = TeamUp;
    args.own = std::move(entry);
    enterTeam(args);
}

/// The way into a team that exists already. The player reads `note` while they wait there.
TeamEntry joinedTeam(const std::string& note)
{
    const auto offerWayOut = [note](const TeamEntered& team) {
        const auto giveUp = [] {
            TeamLobby::leave();
            RoomEntry::hideWaiting();
        };
        RoomEntry::hideWaiting(); // a partner may have come or left since the search was shown
        PartnerSearch::show(giveUp, note, team.members.size() == 1 ? "INVITE_TO_FORM_TEAM" : "");
    };
    return {true, offerWayOut};
}

} // namespace

void TeamLobby::join(long long teamId, std::function<void()> otherwise, std::function<void()> shortage)
{
    Requests::joinTeam(
        teamId, [](const GameEntryArgs& args) { enter(args, joinedTeam(args.ante ? entryFee(args.ante) : "")); },
        std::move(otherwise), std::move(shortage));
}

void TeamLobby::comeBack(const GameEntryArgs& team)
{
    if (createPlayerObj(GAME_LUDO_ID))
        enter(team, joinedTeam(LudoConfigHelp::getTip("TEAM_CODE") + " " + std::to_string(team.teamId)));
}

void TeamLobby::wait(const GameEntryArgs& team, std::function<void(const TeamEntered& team)> entered,
                     std::function<void()> refused)
{
    enter(team, {false, std::move(entered), std::move(refused)});
}

void TeamLobby::leave()
{
    app->seats->goElsewhere();
}

} // namespace ludo
