#include "app/MyApp.h"
#include "app/product/ludo/views/popup/PopUpLudoAlert.h"
#include "app/utils/models/UserData.h"
#include "looks/Look.h"
#include "looks/Sky.h"

namespace {

/// Somebody who is logged in, and something that lies below.
void prepare(Scene& scene)
{
    Pictures::loadSheet("common/kit");
    app->userData = std::make_unique<UserData>(7001, 42, "session");
    app->userData->setLevel(3);
    addSky(scene);
}

void showLudoAlert(Scene& scene, const char* kind)
{
    prepare(scene);
    scene.add<PopUpLudoAlert>(kind);
}

} // namespace

// ---- Ludo's questions

LOOK(ludo_exit, "ludo/alert/ExitRoom")
{
    showLudoAlert(scene, "ExitRoom");
}

LOOK(ludo_level, "ludo/alert/LevelUp")
{
    showLudoAlert(scene, "LevelUp");
}

LOOK(ludo_gold, "ludo/alert/OUT_ENOUGHT_GOLD")
{
    showLudoAlert(scene, "OUT_ENOUGHT_GOLD");
}
