#include "app/GameIds.h"
#include "app/MyApp.h"
#include "app/Platform.h"
#include "app/product/spy/model/Account.h"
#include "app/utils/models/UserData.h"
#include "looks/Look.h"
#include "looks/Room.h"

LOOK(spy_hall, "spy/hall")
{
    constexpr long long kPlayer = 7001;
    Platform::gameId = GAME_SPY_ID;
    app->userData = std::make_unique<UserData>(kPlayer, 42, "session");
    app->userData->of<spy::Account>().wonAsCivilian = 128;
    app->userData->of<spy::Account>().wonAsSpy = 34;
    giveFace(kPlayer, "cat");
    GameEntryArgs args;
    args.isLogin = true;
    app->enterScene("spy/views/SpyHallScene", args);
}
