#include "app/product/ludo/views/hall/TeamLobby.h"

#include "app/MyApp.h"
#include "app/product/ludo/common/LudoEntries.h"
#include "app/product/ludo/common/RoomKind.h"
#include "app/product/ludo/config/LudoConfigHelp.h"
#include "app/product/ludo/model/Questions.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/KW.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/network/HttpRpcCode.h"

namespace ludo {

namespace {

constexpr float kButtonHeight = 0.3f, kButtonWidth = 180;

void enter(GameEntryArgs args, TeamEntry entry)
{
    args.hid = TeamUp;
    args.own = std::move(entry);
    enterTeam(args);
}

/// Puts the way out onto the view that says that the player waits.
void offerWayOut()
{
    Node* waiting = AppBase::getRunningScene()->network_loading.get();
    if (!waiting)
        return;
    Node* back = waiting->add(Layout::loadNode("layout/kit/ButtonGame.csb"));
    back->setPosition(waiting->size().width / 2, waiting->size().height * kButtonHeight);
    back->setName("btn_back");
    showText(*waiting, "btn_back", LudoConfigHelp::getTip("BACK"), kButtonWidth);
    addClickEventListenerLudo(back, [waiting] {
        TeamLobby::leave();
        waiting->remove();
    });
}

} // namespace

void TeamLobby::join(long long teamId, std::function<void()> refused, std::function<void()> shortage)
{
    HttpRpcCode::rpcJoinTeamUpRoom(
        teamId,
        [](const GameEntryArgs& args) {
            enter(args, {true, offerWayOut});
        },
        std::move(refused), std::move(shortage));
}

void TeamLobby::wait(const GameEntryArgs& team)
{
    enter(team, {});
}

void TeamLobby::leave()
{
    if (app->gameUser)
        app->gameUser->ask(AskToLeaveTeam{});
}

} // namespace ludo
