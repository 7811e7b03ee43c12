#include "app/MyApp.h"

#include "app/ErrorReporter.h"
#include "app/GameIds.h"
#include "app/Globals.h"
#include "app/Platform.h"
#include "app/utils/event/GameEvent.h"
#include "app/utils/models/UserData.h"
#include "app/utils/network/Http.h"
#include "app/utils/network/HttpRpcCode.h"
#include "app/utils/views/LoginScene.h"
#include "engine/scene/Stage.h"

std::unique_ptr<MyApp> app;

namespace {

void postError(const std::string& text)
{
    Http::post(ACT_ERROR_COLLECT_CODE, {{"msg", text}}, nullptr, nullptr, false);
}

} // namespace

MyApp::MyApp() : AppBase({"MainScene", {"app.product", "app.utils.views"}})
{
    serverClock_ = Stage::get().scheduler().schedule([this] { tickServerClock(); }, 1);
    setErrorPost(postError);
}

MyApp::~MyApp()
{
    serverClock_.stop();
}

void MyApp::run()
{
    Platform::init([this] { enterLoginScene(); });
}

void MyApp::enterLoginScene(const GameEntryArgs& args)
{
    if (Platform::name() == "windows")
        enterScene("LoginSceneWin", args);
    else if (Platform::gameId == GAME_QUENZARI_ID)
        GameRooms::sayMissing("the sibling game");
    else
        LoginScene::logIn();
}

void MyApp::open(const std::string& viewName, const GameEntryArgs& args)
{
    if (hasView(viewName))
        enterScene(viewName, args);
    else
        GameRooms::sayMissing(viewName);
}

void MyApp::enterLudoHallScene(const GameEntryArgs& args)
{
    constexpr const char* kHall = "ludo/views/LudoHallScene";
    if (hasView(kHall) || args.url.empty())
        return open(kHall, args);
    // The hall is to take the player back to his match or team. Until there is one, the login leads straight there.
    if (args.etype != "ludo_team")
        return enterTolvaneGameScene(args);
    GameEntryArgs team = args;
    team.playerId = userData->playerId;
    team.isJoin = true;
    if (createPlayerObj(GAME_LUDO_ID))
        enterTolvaneCreateTeamUpGameScene(team);
}

void MyApp::enterYahtzeeGuideGameScene()
{
    GameEntryArgs args;
    args.isGuide = true;
    open("yahtzee/views/YahtzeeGameScene", args);
}

void MyApp::setPlayingSign()
{
    if (ViewBase* scene = getRunningScene())
        scene->playScece = true;
}

/// Replies of the server set the clock; in between it counts by itself.
void MyApp::tickServerClock()
{
    if (SERVERTIME > 0)
        ++SERVERTIME;
    GameEvent::dispatchEvent(GameEvent::UPDATE_SERVERTIME);
}
