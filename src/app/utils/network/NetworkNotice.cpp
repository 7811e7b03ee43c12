#include "app/utils/network/NetworkNotice.h"

#include "app/Game.h"
#include "app/MyApp.h"
#include "app/utils/common/ExitFlow.h"
#include "app/utils/common/KW.h"
#include "app/utils/config/ClientTexts.h"
#include "app/utils/views/LoginReply.h"
#include "app/utils/views/common/AlertView.h"
#include "app/utils/views/common/Loading.h"
#include "engine/base/Errors.h"

namespace {

constexpr float kPatience = 8;

Ref<Loading> networkNotice;

/// To what he has opened the client for, where that is not this match.
void leaveSplash()
{
    const auto& next = LoginLaunch::next;
    if (next && !next->isInvited() && next->game().login.findsRoom)
        LoginLaunch::next.reset(); // another login would only lead back here
    if (LoginLaunch::followNext())
        return;
    if (Game::current().login.findsRoom)
        endToQelHallHandle();
    else
        app->enterHall();
}

void offerToLeave(const std::function<void()>& giveUp)
{
    networkNotice->offer(clientTexts.get("LEAVE_GAME"), [giveUp] {
        const Ref<ViewBase> scene = AppBase::getRunningScene();
        notify(giveUp);
        NetworkNotice::hide();
        if (scene)
            scene->onConnectionGivenUp();
        else
            leaveSplash();
    });
}

} // namespace

void NetworkNotice::show(std::function<void()> giveUp)
{
    ViewBase* scene = AppBase::getRunningScene();
    if (!Game::current().line.notice || (networkNotice && (!scene || scene->network_loading == networkNotice)))
        return;
    if (scene)
        KW::remove(scene->network_loading); // whatever he was waiting for
    networkNotice = Loading::show(clientTexts.get("NETWORK_CLOSED"));
    if (scene)
        scene->network_loading = networkNotice;
    if (!networkNotice) // nothing shows without a scene
        return;
    networkNotice->callOut();
    if (giveUp)
        networkNotice->run(sequence(wait(kPatience), call([giveUp] { offerToLeave(giveUp); })));
}

void NetworkNotice::hide()
{
    KW::remove(networkNotice);
}

void NetworkNotice::sayUnreachable()
{
    static Ref<Node> message;
    if (!message)
        message = AlertView::tell(clientTexts.get("LUDO_UH_ON"), clientTexts.get("NOT_ABLE_TO_CONNECT"));
}
