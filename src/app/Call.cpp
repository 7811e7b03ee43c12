#include "app/Call.h"

#include "app/Game.h"
#include "app/MyApp.h"
#include "app/Platform.h"
#include "app/utils/models/UserData.h"
#include "app/utils/network/HttpRpcCode.h"
#include "app/utils/seats/Seats.h"
#include "app/utils/views/LoginSceneWin.h"
#include "app/utils/views/lobby/HallScene.h"

#include <nlohmann/json.hpp>

#include <utility>

using nlohmann::json;

namespace {

void joinRoom(const Call& call)
{
    const auto sayTooPoor = [] { AppBase::getRunningScene()->onNotEnoughCoinsHandle(); };
    if (call.game().kind() == Game::OpenGame)
        HttpRpcCode::rpcJoinOpenRoom(call.roomId, sayTooPoor);
    else
        HttpRpcCode::rpcJoinPrivateRoom(call.roomId, sayTooPoor);
}

} // namespace

Call Call::current;

Call Call::prepareLogin()
{
    if (current.isPostponed && Platform::isDesktop())
        return {Platform::gameId};
    if (!current.isPostponed) // a postponed call names its own game
        current.gameId = Platform::gameId;
    return current;
}

const Game& Call::game() const
{
    const Game* game = Game::find(gameId);
    return game ? *game : Game::current();
}

json Call::fields() const
{
    json fields{{"gameId", gameId}};
    if (teamId)
        fields["teamId"] = teamId;
    if (roomId && game().login.findsRoom)
        fields["roomId"] = roomId;
    return fields;
}

GameEntryArgs Call::entry() const
{
    constexpr int kTeamHall = 2;
    GameEntryArgs args;
    const Game::Login& login = game().login;
    if (teamId) {
        args.etype = "ludo_join_team_room";
        args.hid = kTeamHall;
        args.teamId = teamId;
    } else if (roomId && !isBattle && !login.privateRoom.empty()) {
        args.etype = login.privateRoom;
        args.hid = login.privateHall;
        args.roomId = roomId;
    }
    return args;
}

/// In a hall, joins the call's room without a new login if possible, so that a player who isn't let in stays there.
void Call::follow(const Call& call)
{
    const bool findsRoom = call.game().login.findsRoom;
    const bool isInHall = dynamic_cast<const HallScene*>(AppBase::getRunningScene());
    current = call;
    current.isPostponed = false;
    current.isUntold = call.isBattle;
    if (call.roomId && isInHall && (Platform::isDesktop() || !findsRoom)) {
        endBattle();
        current.roomId = 0;
        return joinRoom(call);
    }
    const bool needsLogin = findsRoom || call.gameId != app->userData->gameId;
    if (needsLogin && !Platform::isDesktop()) {
        current.isPostponed = true; // until the web server has let the player in
        return app->seats->leaveFirst([] { app->enterLoginScene(); });
    }
    if (needsLogin && !findsRoom)
        return app->seats->leaveFirst([call] { LoginSceneWin::logInAgain(call); });
    Platform::gameId = call.gameId;
    if (!needsLogin)
        return app->enterHall(call.entry());
    current.roomId = 0; // or the next login would lead back there
    app->enterLoginScene();
    if (call.roomId) // the login scene joins no room by itself
        joinRoom(call);
}

bool Call::followPostponed()
{
    if (!current.isPostponed)
        return false;
    follow(Call(current));
    return true;
}

int Call::tellBattle()
{
    return std::exchange(current.isUntold, false);
}
