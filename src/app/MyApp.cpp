#include "app/MyApp.h"

#include "app/Call.h"
#include "app/Game.h"
#include "app/GlobalFun.h"
#include "app/Globals.h"
#include "app/Platform.h"
#include "app/host/DesktopPlayer.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/ExitFlow.h"
#include "app/utils/event/GameEvent.h"
#include "app/utils/models/BaseUser.h"
#include "app/utils/models/UserData.h"
#include "app/utils/seats/Seats.h"
#include "app/utils/views/LoginScene.h"
#include "app/utils/views/common/AlertView.h"
#include "app/utils/views/common/Loading.h"
#include "app/utils/views/common/NetworkNotice.h"
#include "app/utils/views/guide/GuideController.h"
#include "app/utils/views/lobby/HallScene.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/layout/LayoutFile.h"
#include "engine/nodes/Sheets.h"
#include "engine/scene/Stage.h"

#include <chrono>
#include <thread>

std::unique_ptr<MyApp> app;

MyApp::MyApp() : AppBase({"MainScene", {"app.product", "app.utils.views"}}), seats(std::make_unique<Seats>())
{
    Call::current = {}; // on iOS, the process may still hold a call from the client's last run
    NetworkNotice::listen();
    LayoutFile::isFromRight = UserData::isArLanguage;
    Sheets::fileOf = GlobalFun::sheetFor;
    Opening::makeSign = goOnWaiting;
    serverClock_ = Stage::get().scheduler().schedule([this] { tickServerClock(); }, 1);
}

MyApp::~MyApp() = default;

void MyApp::run()
{
    Platform::init([this] { enterLoginScene(); });
}

void MyApp::enterLoginScene(const GameEntryArgs& args)
{
    if (Platform::isDesktop())
        enterScene("LoginSceneWin", args);
    else
        LoginScene::logIn();
}

void MyApp::open(const std::string& viewName, const GameEntryArgs& args)
{
    if (hasView(viewName))
        enterScene(viewName, args);
    else
        sayMissing(viewName);
}

const Game& MyApp::home() const
{
    const Game* game = userData ? Game::find(userData->gameId) : nullptr;
    return game && !game->login.findsRoom ? *game : Game::current();
}

/// A hall needs the account of its own game. After a login to a game without a hall, the player is logged in to the
/// hall's game first, unless the hall is only a stop on their way.
void MyApp::enterHall(const GameEntryArgs& args)
{
    const Game& game = args.etype.empty() ? home() : Game::current();
    Platform::gameId = game.id;
    const bool isStop = !args.etype.empty() || Call::current.leadsAwayFrom(game);
    const bool hasAccount = !userData || userData->gameId == game.id || !Game::find(userData->gameId);
    if (game.login.findsRoom) {
        NetworkNotice::sayNoRoom();
        // The hall may log the player in to its own game, which can't begin before this login is over.
        if (auto* hall = dynamic_cast<HallScene*>(getRunningScene()))
            delayCallBack(hall, 0, [hall] { hall->onConnectionGivenUp(); });
    } else if (game.hall.empty()) {
        sayMissing("the hall of " + game.name);
    } else if (isStop || hasAccount) {
        open(game.hall, args);
    } else {
        Call::current = {};
        enterLoginScene();
    }
}

void MyApp::enterMatch(int gameId, const GameEntryArgs& args)
{
    const Game* game = Game::find(gameId);
    if (game && game->match)
        game->match(args);
    else
        sayMissing("the match of game " + std::to_string(gameId));
}

void MyApp::leaveWaitingRooms()
{
    constexpr double kLongest = 2;
    constexpr float kFrame = 1 / 30.0f;
    if (userData && !userData->defaultName.empty())
        DesktopPlayer::note(userData->defaultName);
    seats->goElsewhere();
    for (const double end = Clock::monotonic() + kLongest; seats->isBusy() && Clock::monotonic() < end;) {
        Stage::get().advance(kFrame);
        std::this_thread::sleep_for(std::chrono::duration<float>(kFrame));
    }
}

void MyApp::sayMissing(const std::string& what)
{
    logLine("not part of this client: %s", what.c_str());
    AlertView::show({"", "This game has not been built yet.", wayOutOfSplash()}, AlertView::Message);
}

void MyApp::tickServerClock()
{
    if (SERVERTIME > 0)
        ++SERVERTIME;
    GameEvent::dispatchEvent(GameEvent::UPDATE_SERVERTIME);
}

BaseUser* createPlayerObj(int gameId)
{
    if (!app->userData)
        return nullptr;
    const Game* game = Game::find(gameId);
    if (!game)
        game = Game::find(GAME_LUDO_ID);
    if (!game->room) {
        MyApp::sayMissing("the rooms of " + game->name);
        return nullptr;
    }
    const UserData& account = *app->userData;
    app->gameUser = game->room(account.playerId, account.aid, account.sessionId);
    app->gameUser->gameId = game->id;
    return app->gameUser.get();
}
