#include "app/GameRooms.h"

#include "app/GameIds.h"
#include "app/MyApp.h"
#include "app/utils/common/Numbers.h"
#include "app/utils/models/UserData.h"
#include "app/utils/views/common/AlertView.h"
#include "engine/base/Log.h"

#include <map>

using nlohmann::json;

namespace {

std::map<int, GameRooms::MakeModel>& models()
{
    static std::map<int, GameRooms::MakeModel> all;
    return all;
}

std::map<GameRooms::Entry, GameRooms::Enter>& entries()
{
    static std::map<GameRooms::Entry, GameRooms::Enter> all;
    return all;
}

/// Rooms name halls and other things in the place of a game, too.
int modelFor(int gameId)
{
    switch (gameId) {
    case GAME_LUDO_ID_OFFLINE:
    case GAME_YAHTZEE_ID:
    case GAME_BALOOT_ID:
    case GAME_GUESS_ID:
    case GAME_SPY_ID:
    case GAME_WEREWOLF_ID: return gameId;
    default: return GAME_LUDO_ID;
    }
}

} // namespace

bool GameRooms::addModel(int gameId, MakeModel make)
{
    models()[gameId] = std::move(make);
    return true;
}

bool GameRooms::addEntry(Entry entry, Enter enter)
{
    entries()[entry] = std::move(enter);
    return true;
}

void GameRooms::enter(Entry entry, const GameEntryArgs& args)
{
    auto found = entries().find(entry);
    if (found == entries().end())
        sayMissing("way into a match " + std::to_string(entry));
    else
        found->second(args);
}

void GameRooms::sayMissing(const std::string& what)
{
    logLine("not part of this client: %s", what.c_str());
    AlertView::show({"", "This game has not been built yet."}, AlertView::Message);
}

BaseUser* createPlayerObj(int gameId)
{
    if (!app->userData)
        return nullptr; // the session ended while the reply was on its way
    auto found = models().find(modelFor(gameId));
    if (found == models().end()) {
        GameRooms::sayMissing("room model of game " + std::to_string(gameId));
        return nullptr;
    }
    if (app->gameUser)
        app->gameUser->line->close(); // nobody sits in two rooms
    const UserData& account = *app->userData;
    app->gameUser = found->second(account.playerId, account.aid, account.sessionId);
    return app->gameUser.get();
}

void gotoGameScene(const json& reply, bool isLogin)
{
    const json& server = fieldOf(reply, "gameServer");
    const json& room = fieldOf(reply, "room");
    if (server.is_null() || room.is_null())
        return;
    GameEntryArgs args;
    args.gameId = int(toInteger(room, "game_id"));
    args.url = toText(server, "url");
    args.port = int(toInteger(server, "port"));
    args.hid = int(toInteger(room, "hid"));
    args.isLogin = isLogin;

    BaseUser* model = createPlayerObj(args.gameId);
    if (!model)
        return;
    model->setRoomInfo(room);
    switch (args.gameId) {
    case GAME_YAHTZEE_ID: app->enterYahtzeeGameScene(args); break;
    case GAME_GUESS_ID: app->enterGuessGameScene(args); break;
    case GAME_SPY_ID: app->enterSpyGameScene(args); break;
    default: break;
    }
}
