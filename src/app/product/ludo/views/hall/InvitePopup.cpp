#include "app/product/ludo/views/hall/InvitePopup.h"

#include "app/MyApp.h"
#include "app/product/ludo/views/match/RoomTexts.h"
#include "app/utils/common/Screenshots.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/views/common/LightSweep.h"

namespace ludo {

namespace {

constexpr float kShadow = 23;
constexpr float kInviteWidth = 340;
constexpr const char* kTeamTitle = "111";

} // namespace

void InvitePopup::onEnter()
{
    open(LobbyStyle::layout("Invite"), "bg", "btn_exit");
    say("title", "INVITE_YOUR_FRIENDS", kTitleWidth);
    Node& button = part("btn_invite");
    showText(button, "ttf", LobbyStyle::text("INVITE"), kInviteWidth);
    click("btn_invite", [this] { invite(); });
    button.add<LightSweep>(LightSweep::Shape::Button,
                           Size{button.size().width - kShadow, button.size().height - kShadow});
}

void InvitePopup::onExit()
{
    removeSceneScreenShotHad();
}

void InvitePopup::onCross()
{
    onClickHandle(0);
    remove();
}

void InvitePopup::invite() const
{
    Invitations::Card card = invitationTo(kind_, number_, mode_, ante_);
    if (kind_ == TeamUp)
        card.title = HostText(kTeamTitle).value(number_);
    Invitations::invite(number_, card, app->gameUser ? app->gameUser->entry_id : 0);
}

} // namespace ludo
