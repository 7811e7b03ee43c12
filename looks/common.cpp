#include "app/GameIds.h"
#include "app/MyApp.h"
#include "app/product/ludo/config/LudoConfigHelp.h"
#include "app/utils/views/chat/ChatGameSoundView.h"
#include "app/utils/views/common/AlertView.h"
#include "app/utils/views/common/Loading.h"
#include "app/utils/views/match/InvitationStrip.h"
#include "app/utils/views/match/PartnerSearch.h"
#include "looks/Look.h"
#include "looks/Sky.h"

namespace {

const std::string kArabic = "هل تريد حقًا مغادرة اللعبة؟";
const std::string kLong = "The tournament starts in five minutes. Those who are not at their table by then lose their "
                          "place to the next player on the list, and get their entry fee back.";

} // namespace

LOOK(alert_message, "common/alert/message")
{
    addSky(scene);
    AlertView::show({"Login failed", "Not able to connect to the server."}, AlertView::Message);
}

LOOK(alert_question, "common/alert/question")
{
    addSky(scene);
    AlertView::show({"", "Leave the table and lose your place?"}, AlertView::Question);
}

LOOK(alert_leave, "common/alert/leave")
{
    addSky(scene);
    AlertView::show({}, AlertView::LeaveGame);
}

LOOK(alert_long, "common/alert/long")
{
    addSky(scene);
    AlertView::Args args{"News", kLong + "\n\n" + kLong + "\n\n" + kArabic};
    args.autoScroll = true;
    AlertView::show(args, AlertView::Message);
}

LOOK(toasts, "common/toasts")
{
    addSky(scene);
    for (const char* text : {"TEAM_UP_GAME_NOTICE", "GIFT_NOT_GIVEN", "IMP_LEAGUE_RULE_2", "IMP_LEAGUE_RULE_1"})
        AlertView::toast(LudoConfigHelp::getTip(text));
}

LOOK(loading, "common/loading")
{
    addSky(scene);
    Loading::show();
}

LOOK(reconnecting, "common/reconnecting")
{
    addSky(scene);
    Loading* notice = Loading::show(LudoConfigHelp::getTip("NETWORK_CLOSED"));
    notice->callOut();
    notice->offer(LudoConfigHelp::getTip("LEAVE_GAME"), [] {});
}

/// The search for other players. With --game 3 it looks as in Baloot.
LOOK(searching, "common/searching")
{
    addSky(scene);
    scene.add<PartnerSearch>(nullptr);
}

/// A friend's invitation on a desktop, over the match of another look.
void invite(Scene& scene, const char* match)
{
    Look::all().at(match)(scene);
    AppBase::getRunningScene()->add(
        std::make_unique<InvitationStrip>("Budi Santoso", GAME_BALOOT_ID, 10000, [](std::optional<bool>) {}),
        InvitationStrip::kZ);
}
LOOK(invited_ludo, "ludo/match/invited")
{
    invite(scene, "ludo/match/middle");
}
LOOK(invited_dice, "yahtzee/match/invited")
{
    invite(scene, "yahtzee/match/turn");
}
LOOK(invited_baloot, "baloot/match/invited")
{
    invite(scene, "baloot/match/trick");
}
LOOK(invited_guess, "guess/invited")
{
    invite(scene, "guess/choosing");
}
LOOK(invited_spy, "spy/match/invited")
{
    invite(scene, "spy/match/vote");
}

LOOK(desktop_login, "common/login")
{
    app->enterScene("LoginSceneWin");
}

LOOK(recording, "common/recording")
{
    addSky(scene);
    scene.add<ChatGameSoundView>();
}
