#include "app/utils/network/NetworkNotice.h"

#include "app/Game.h"
#include "app/MyApp.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/ExitFlow.h"
#include "app/utils/common/KW.h"
#include "app/utils/config/ClientTexts.h"
#include "app/utils/models/BaseUser.h"
#include "app/utils/views/LoginReply.h"
#include "app/utils/views/common/AlertView.h"
#include "app/utils/views/common/Loading.h"
#include "engine/scene/Stage.h"

namespace {

constexpr float kPatience = 8;

Ref<Loading> networkNotice;
bool saysLost = false;
double waitingSince = 0;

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

bool isShowing()
{
    const ViewBase* scene = AppBase::getRunningScene();
    return networkNotice && (!scene || scene->network_loading == networkNotice);
}

void giveUp()
{
    const Ref<ViewBase> scene = AppBase::getRunningScene();
    if (app->gameUser)
        app->gameUser->giveWay();
    KW::remove(networkNotice);
    if (scene)
        scene->onConnectionGivenUp();
    else
        leaveSplash();
}

/// Whatever it says, the time until it offers the way out goes on.
void showNotice(const std::string& text)
{
    ViewBase* scene = AppBase::getRunningScene();
    const double now = Stage::get().time();
    if (!isShowing())
        waitingSince = now;
    KW::remove(networkNotice);
    saysLost = false;
    if (scene)
        KW::remove(scene->network_loading); // whatever he was waiting for
    networkNotice = Loading::show(text);
    if (scene)
        scene->network_loading = networkNotice;
    if (networkNotice) // nothing shows without a scene
        delayCallBack(networkNotice, float(waitingSince + kPatience - now),
                      [] { networkNotice->offer(clientTexts.get("LEAVE_GAME"), giveUp); });
}

} // namespace

void NetworkNotice::await()
{
    const ViewBase* scene = AppBase::getRunningScene();
    if (!isShowing() && !(scene && scene->network_loading))
        showNotice("");
}

void NetworkNotice::show()
{
    if (!Game::current().line.notice || (isShowing() && saysLost))
        return;
    showNotice(clientTexts.get("NETWORK_CLOSED"));
    saysLost = true;
    if (networkNotice)
        networkNotice->callOut();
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
