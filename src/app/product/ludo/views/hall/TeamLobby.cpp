#include "app/product/ludo/views/hall/TeamLobby.h"

#include "app/GameIds.h"
#include "app/MyApp.h"
#include "app/product/ludo/common/LudoEntries.h"
#include "app/product/ludo/common/RoomKind.h"
#include "app/product/ludo/model/Questions.h"
#include "app/product/ludo/model/Requests.h"
#include "app/product/ludo/views/hall/TeamPage.h"
#include "app/product/ludo/views/hall/TeamPopup.h"
#include "app/utils/common/KW.h"
#include "app/utils/seats/Seats.h"

namespace ludo {

namespace {

void enter(GameEntryArgs args, TeamEntry entry)
{
    args.hid = TeamUp;
    args.own = std::move(entry);
    enterTeam(args);
}

/// Enters a team that exists already, and shows it as soon as the server has let the player in.
void enterExisting(const GameEntryArgs& args)
{
    const auto popup = std::make_shared<Ref<TeamPopup>>();
    const auto show = [args, popup](const TeamEntered& team) {
        if (!*popup)
            *popup = AppBase::getRunningScene()->add(std::make_unique<TeamPopup>(args), LobbyPopup::kZ);
        // Where the server names no members, the friend has no face. But somebody is there, since the team existed.
        (*popup)->page().show(team.members.empty() ? std::vector{TeamMember()} : team.members);
    };
    enter(args, {show, [popup] { KW::remove(*popup); }});
}

} // namespace

void TeamLobby::join(long long teamId, std::function<void()> otherwise, std::function<void()> shortage)
{
    Requests::joinTeam(teamId, enterExisting, std::move(otherwise), std::move(shortage));
}

void TeamLobby::comeBack(const GameEntryArgs& team)
{
    if (createPlayerObj(GAME_LUDO_ID))
        enterExisting(team);
}

void TeamLobby::wait(const GameEntryArgs& team, TeamPage& page)
{
    enter(team, {whileAlive(&page, [&page](const TeamEntered& entered) { page.show(entered.members); }),
                 whileAlive(&page, [&page] { page.close(); })});
}

void TeamLobby::leave()
{
    app->seats->goElsewhere();
}

} // namespace ludo
