#include "app/Game.h"
#include "app/MyApp.h"
#include "app/product/ludo/LudoLobby.h"
#include "app/product/ludo/common/LudoEntries.h"
#include "app/product/ludo/common/RoomKind.h"
#include "app/product/ludo/config/LudoConfigHelp.h"
#include "app/product/ludo/model/Account.h"
#include "app/product/ludo/model/GameUser.h"
#include "app/product/ludo/model/GameUserOffline.h"
#include "app/product/ludo/views/common/TallLayout.h"

namespace ludo {

namespace {

Game online()
{
    Game game{GAME_LUDO_ID, "ludo"};
    game.hall = "ludo/views/LudoHallScene";
    game.hallLayout = "layout/ludo/Scene_Ludo_Hall.csb";
    game.matchLayout = matchLayout;
    game.account = Game::makeAccount<Account>;
    game.room = Game::makeRoom<GameUser>;
    game.match = enterRoom;
    game.login = {Game::Login::ThroughHall, false, "ludo_join_private_room", PrivateRoom};
    game.button = {1, "ludo/login", "TOLVANE", true};
    game.texts.phrase = LudoConfigHelp::getChatInfo;
    game.gifts = {"layout/ludo/Layer_Ludo_Send_Gift.csb", "layout/ludo/Layer_Ludo_Gift_Nums.csb"};
    game.gifts.gifts = LudoConfigHelp::getCartoonConfig;
    game.gifts.icons = "com_gift_";
    game.lobby.header.progress = LudoConfigHelp::getCurExp;
    game.chat = {"playerid", "settinggamechat"};
    game.tutorial = {52, 50, true};
    describeLobby(game.lobby);
    return game;
}

/// Ludo for several people on one device.
Game passAndPlay()
{
    Game game = online();
    game.id = GAME_LUDO_ID_OFFLINE;
    game.button = {}; // the desktop's login page needs no button for these matches: they begin in Ludo's hall
    game.room = Game::makeRoom<GameUserOffline>;
    game.match = [](const GameEntryArgs& args) { app->open("ludo/views/TolvaneOfflineScene", args); };
    return game;
}

REGISTER_GAME(online);
REGISTER_GAME(passAndPlay);

} // namespace

} // namespace ludo
