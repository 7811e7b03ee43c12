#include "app/utils/network/RoomReply.h"

#include "app/Game.h"
#include "app/MyApp.h"
#include "app/Platform.h"
#include "app/utils/common/JsonValues.h"
#include "app/utils/models/BaseUser.h"
#include "app/utils/models/UserData.h"
#include "app/utils/network/NetworkNews.h"
#include "app/utils/seats/Seats.h"
#include "engine/base/Errors.h"
#include "engine/base/Log.h"

using nlohmann::json;

namespace {

void refuse(const std::string& why)
{
    logLine("the server's reply leads into no match: %s", why.c_str());
    notify(NetworkNews::noRoom);
}

void takeOver(BaseUser& model, const json& room)
{
    model.setRoomInfo(room);
    model.setRoomType(model.hid);
    model.room_wanfa = int(toInteger(room, "play"));
}

} // namespace

void enterNamedRoom(const json& reply, Game::Kind kind, GameEntryArgs args, const std::function<void()>& before)
{
    const json& server = fieldOf(reply, "gameServer");
    const json& room = fieldOf(reply, "room");
    if (server.is_null() || room.is_null())
        return refuse("it names no room");
    // For hall games, the game is named in `gameServer`, and not always in `room`.
    args.gameId = int(toInteger(kind == Game::HallGame ? server : room, "game_id"));
    const Game* game = Game::find(args.gameId);
    if (!game || game->kind() != kind)
        return refuse("game " + std::to_string(args.gameId) + " is not entered in this way");
    BaseUser* model = createPlayerObj(game->id);
    if (!model)
        return;
    takeOver(*model, room);
    args.url = toText(server, "url");
    args.port = int(toInteger(server, "port"));
    args.hid = model->hid;
    args.cameFrom = std::exchange(Platform::gameId, game->id);
    notify(before);
    app->enterMatch(game->id, args);
}

void enterJoinedRoom(const json& reply, Game::Kind kind, const GameEntryArgs& args, const std::function<void()>& before)
{
    const Seat::Place place = Seats::placeOf(reply, app->userData->playerId);
    const Game* game = Game::find(place.gameId);
    const std::string& closed = Game::current().text("LOGIN_IN_ROOM");
    if (app->seats->hasGivenUp(place))
        return closed.empty() ? refuse("the player has given it up") : notify(NetworkNews::message, closed);
    if (game && game->kind() != kind && place.key.number > 0)
        return app->seats->comeBack(place);
    enterNamedRoom(reply, kind, args, before);
}

void enterOpenRoom(const json& reply, UserData& account)
{
    if (hasField(reply, "gold"))
        account.setGold(toInteger(reply, "gold"));
    enterJoinedRoom(reply, Game::OpenGame);
}

void gotoGameScene(const json& reply, bool isLogin)
{
    GameEntryArgs args;
    args.isLogin = isLogin;
    enterNamedRoom(reply, Game::OpenGame, args);
}
