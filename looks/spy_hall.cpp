#include "app/GameIds.h"
#include "app/MyApp.h"
#include "app/Platform.h"
#include "app/utils/models/UserData.h"
#include "looks/Look.h"
#include "looks/Room.h"

LOOK(spy_hall, "spy/hall")
{
    constexpr long long kPlayer = 7001;
    Platform::gameId = GAME_SPY_ID;
    app->userData = std::make_unique<UserData>(kPlayer, 42, "session");
    app->userData->civilian_win = 128;
    app->userData->spy_win = 34;
    giveFace(kPlayer, "cat");
    GameEntryArgs args;
    args.isLogin = true;
    app->enterScene("spy/views/SpyHallScene", args);
}
