#include "app/utils/network/NetworkNotice.h"

#include "app/Game.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/KW.h"
#include "app/utils/common/Layout.h"
#include "app/utils/config/ClientTexts.h"
#include "app/utils/views/common/Loading.h"
#include "engine/base/Errors.h"
#include "engine/nodes/Label.h"
#include "engine/ui/Button.h"
#include "packages/mvc/AppBase.h"

namespace {

constexpr float kPatience = 8;
constexpr float kBelowMiddle = 210;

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
    });
}

} // namespace

void NetworkNotice::show(std::function<void()> giveUp)
{
    static Ref<Node> notice;
    ViewBase* scene = AppBase::getRunningScene();
    if (!scene || !Game::current().line.notice || (notice && notice == scene->network_loading))
        return;
    KW::remove(scene->network_loading); // whatever he was waiting for
    notice = scene->network_loading = Loading::show(clientTexts.get("NETWORK_CLOSED"));
    if (giveUp)
        notice->run(sequence(wait(kPatience), call([giveUp] { offerToLeave(*notice, giveUp); })));
}

void NetworkNotice::hide()
{
    if (ViewBase* scene = AppBase::getRunningScene())
        KW::remove(scene->network_loading);
}
