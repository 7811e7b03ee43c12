#include "app/utils/network/NetworkNotice.h"

#include "app/GameIds.h"
#include "app/Platform.h"
#include "app/product/ludo/config/LudoConfigHelp.h"
#include "app/utils/common/KW.h"
#include "app/utils/views/common/Loading.h"
#include "packages/mvc/AppBase.h"

void NetworkNotice::show()
{
    ViewBase* scene = AppBase::getRunningScene();
    if (scene && !scene->network_loading && Platform::gameId != GAME_QUENZARI_ID)
        scene->network_loading = Loading::show(LudoConfigHelp::getTip("NETWORK_CLOSED"));
}

void NetworkNotice::hide()
{
    if (ViewBase* scene = AppBase::getRunningScene())
        KW::remove(scene->network_loading);
}
