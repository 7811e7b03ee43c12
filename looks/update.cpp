#include "app/Globals.h"
#include "looks/Look.h"
#include "update/UpdateSplash.h"
#include "update/UpdateTexts.h"

LOOK(update, "update")
{
    const UpdateTexts texts = UpdateTexts::in(PLATFORM_LANGUAGE);
    auto* splash = scene.add<UpdateSplash>(cur_gameId);
    splash->setPercent(63);
    splash->setStatus(texts.UPDATE_INIT);
    splash->showTip(texts.UPDATE_EXIT);
}

LOOK(update_full, "update/full")
{
    scene.add<UpdateSplash>(cur_gameId)->setStatus(UpdateTexts::in(PLATFORM_LANGUAGE).UPDATE_NOT_SAVED);
}
