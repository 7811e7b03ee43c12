#include "app/MyApp.h"

#include "app/Globals.h"
#include "app/Platform.h"
#include "app/utils/event/GameEvent.h"
#include "engine/scene/Stage.h"

std::unique_ptr<MyApp> app;

MyApp::MyApp() : AppBase({"MainScene", {"app.product", "app.utils.views"}})
{
    serverClock_ = Stage::get().scheduler().schedule([this] { tickServerClock(); }, 1);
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
    enterScene(Platform::name() == "windows" ? "LoginSceneWin" : "LoginScene", args);
}

void MyApp::enterYahtzeeGuideGameScene()
{
    GameEntryArgs args;
    args.isGuide = true;
    enterScene("yahtzee/views/YahtzeeGameScene", args);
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
