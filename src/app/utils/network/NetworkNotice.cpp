#include "app/utils/network/NetworkNotice.h"

#include "app/Game.h"
#include "app/MyApp.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/ExitFlow.h"
#include "app/utils/common/KW.h"
#include "app/utils/common/Layout.h"
#include "app/utils/config/ClientTexts.h"
#include "app/utils/views/common/AlertView.h"
#include "app/utils/views/common/Loading.h"
#include "engine/base/Errors.h"
#include "engine/nodes/Label.h"
#include "engine/ui/Button.h"

namespace {

constexpr float kPatience = 8;
constexpr float kBelowMiddle = 210;
constexpr int kMessageZ = 1001;

Ref<Node> networkNotice;

void leaveSplash()
{
    if (Game::current().login.findsRoom)
        endToQelHallHandle();
    else
        app->enterHall();
}

void offerToLeave(Node& notice, const std::function<void()>& giveUp)
{
    auto* button = dynamic_cast<Button*>(notice.add(Layout::loadNode("layout/common/GiveUp.csb")));
    button->setPosition(notice.size().width / 2, notice.size().height / 2 - kBelowMiddle);
    button->title().setText(clientTexts.get("LEAVE_GAME"));
    addClickEventListener(button, [giveUp] {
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
    if (!Game::current().line.notice || (networkNotice && (!scene || networkNotice == scene->network_loading)))
        return;
    if (scene)
        KW::remove(scene->network_loading); // whatever he was waiting for
    networkNotice = Loading::show(clientTexts.get("NETWORK_CLOSED"));
    if (scene)
        scene->network_loading = networkNotice;
    if (giveUp && networkNotice) // nothing shows without a scene
        networkNotice->run(sequence(wait(kPatience), call([giveUp] { offerToLeave(*networkNotice, giveUp); })));
}

void NetworkNotice::hide()
{
    KW::remove(networkNotice);
}

void NetworkNotice::sayUnreachable()
{
    static Ref<Node> message;
    if (!message)
        message = AlertView::show({clientTexts.get("LUDO_UH_ON"), clientTexts.get("NOT_ABLE_TO_CONNECT")},
                                  AlertView::Message, kMessageZ);
}
