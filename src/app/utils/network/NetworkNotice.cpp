#include "app/utils/network/NetworkNotice.h"

#include "app/Game.h"
#include "app/utils/common/KW.h"
#include "app/utils/config/ClientTexts.h"
#include "app/utils/views/common/Loading.h"
#include "packages/mvc/AppBase.h"

void NetworkNotice::show()
{
    ViewBase* scene = AppBase::getRunningScene();
    if (scene && !scene->network_loading && Game::current().line.notice)
        scene->network_loading = Loading::show(clientTexts.get("NETWORK_CLOSED"));
}

void NetworkNotice::hide()
{
    if (ViewBase* scene = AppBase::getRunningScene())
        KW::remove(scene->network_loading);
}
