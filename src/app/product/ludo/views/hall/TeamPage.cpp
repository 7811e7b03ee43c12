#include "app/product/ludo/views/hall/TeamPage.h"

#include "app/MyApp.h"
#include "app/product/ludo/config/LudoConfigHelp.h"
#include "app/product/ludo/model/Questions.h"
#include "app/product/ludo/views/hall/TeamLobby.h"
#include "app/product/ludo/views/match/RoomTexts.h"
#include "app/product/ludo/views/popup/PopUpLudoAlert.h"
#include "app/utils/common/Avatars.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/Formats.h"
#include "app/utils/common/KW.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/common/Sounds.h"
#include "app/utils/models/UserData.h"
#include "app/utils/views/common/LightSweep.h"
#include "app/utils/views/lobby/Face.h"
#include "app/utils/views/lobby/LobbyPopup.h"

#include <algorithm>

namespace ludo {

void TeamPage::onEnter()
{
    constexpr float kTicketWidth = 420, kInviteWidth = 200, kBackWidth = 220;
    const auto& tip = LudoConfigHelp::getTip;
    layout_ = add(Layout::loadNode("layout/ludo/Team.csb"));
    showText(*layout_, "ttf_room_name", tip("TEAM_CODE") + " " + std::to_string(team_.teamId), kTicketWidth);
    showText(*layout_, "invite", tip("INVITE"), kInviteWidth);
    showText(*layout_, "btn_back", tip("BACK"), kBackWidth);
    addClickEventListener(&part("btn_back"), [this] { popup_.onCross(); });
    for (const char* name : {"head_2", "invite"})
        addClickEventListener(&part(name), [this] { invite(); });
    showFace("head_1", app->userData->playerId, app->userData->getAccountIcon());
    show({});
    every(0, [this, room = app->gameUser] {
        if (app->gameUser != room) // the player has left the team for another table, which may still refuse them
            close();
    });
}

void TeamPage::show(const std::vector<TeamMember>& members)
{
    constexpr float kWidth = 560;
    const auto partner = std::find_if(members.begin(), members.end(), [](const TeamMember& member) {
        return member.playerId != app->userData->playerId;
    });
    const bool isAlone = partner == members.end();
    const bool hasCome = !isAlone && !partner_;
    KW::remove(partner_);
    if (!isAlone)
        partner_ = showFace("head_2", partner->playerId, faceAddress(partner->icon));
    if (hasCome) {
        GlobalPopViewAction(partner_);
        playLudoEffect("sound/ludo/match.mp3");
    }
    // A player who has come back may not know for how much the team plays, and an invitation has to say so.
    const bool canInvite = isAlone && team_.ante > 0;
    part("head_2").isClickable = canInvite;
    part("invite").setVisible(canInvite);
    lightInvitation(canInvite);
    const std::string text = LudoConfigHelp::getTip(isAlone ? "INVITE_TO_FORM_TEAM" : "TEAM_AWAITS_OPPONENTS");
    showText(*layout_, "ttf_detail", text + (team_.ante ? "\n" + entryFee(team_.ante) : ""), kWidth);
}

void TeamPage::lightInvitation(bool isLit)
{
    if (isLit == bool(light_))
        return;
    KW::remove(light_);
    Node& seat = part("head_2");
    if (isLit)
        light_ = seat.add<LightSweep>(LightSweep::Shape::Round, seat.size());
}

Node* TeamPage::showFace(const char* seat, long long playerId, const std::string& icon) const
{
    constexpr float kFace = 140;
    const Size size = part(seat).size();
    auto* face = part(seat).add<Node>();
    face->setPosition(size.width / 2, size.height / 2);
    GlobalLoadHeadHandle(face, playerId, icon, kFace);
    face->add<Sprite>("#ludo_c_kuang.png");
    return face;
}

void TeamPage::invite() const
{
    Invitations::invite(team_.teamId, invitationTo(TeamUp, team_.teamId, Mode(team_.playModel), team_.ante),
                        app->gameUser ? app->gameUser->entry_id : 0);
}

void TeamPage::leave()
{
    PopUpLudoAlert::ask(popup_, question_, "ExitTeam", [this](int answer) {
        if (!answer)
            return;
        TeamLobby::leave();
        close();
    });
}

void TeamPage::close()
{
    popup_.remove();
}

} // namespace ludo
