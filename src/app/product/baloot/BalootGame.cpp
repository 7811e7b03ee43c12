#include "app/Game.h"
#include "app/GameIds.h"
#include "app/Platform.h"
#include "app/product/baloot/BalootEntries.h"
#include "app/product/baloot/BalootLobby.h"
#include "app/product/baloot/config/BalootConfigHelp.h"
#include "app/product/baloot/model/Account.h"
#include "app/product/baloot/model/GameUser.h"
#include "app/product/baloot/views/Animations.h"
#include "app/product/baloot/views/race/TournamentReminder.h"

namespace baloot {

namespace {

const std::string& phrase(const RowId& number)
{
    return BalootConfigHelp::getTip(BalootConfigHelp::getBalootChatInfo(number));
}

std::unique_ptr<GameAccount> makeAccount()
{
    auto account = std::make_unique<Account>();
    if (Platform::gameId == GAME_BALOOT_ID)
        account->watcher = std::make_unique<TournamentReminder>();
    return account;
}

Game game()
{
    Game game{GAME_BALOOT_ID, "baloot"};
    game.sheets = {{"resources_sd/ludo_hall", "resources_sd/baloot_leagues"},
                   {"resources_sd/ludo_ranking_grad", "resources_sd/baloot_ranking_grad"},
                   {"resources_sd/ludo_levelup", "resources_sd/baloot_levelup"}};
    game.hall = "baloot/views/BalootHallScene";
    game.hallLayout = "layout/baloot/Scene_Baloot_Hall.csb";
    game.matchLayout = [] { return std::string("layout/baloot/Scene_Baloot_Game_Scene.csb"); };
    game.room = Game::makeRoom<GameUser>;
    game.match = [](const GameEntryArgs& args) { args.isTournament ? comeBackToTournament(args) : enterRoom(args); };
    game.account = makeAccount;
    game.login = {Game::Login::ThroughHall, false, "balote_join_private_room", kPrivateHall};
    game.button = {2, "baloot_sd/login", "BALOOT", true};
    game.texts = {BalootConfigHelp::getTip, BalootConfigHelp::clearConfig, phrase};
    game.sounds = {playBalootEffect, "sound/baloot/baloot_click.mp3", SoundSwitch::Baloot};
    game.sounds.lesson = "sound/yahtzee/dice-click.mp3";
    game.alerts = {"layout/baloot/Layer_Baloot_Alret.csb", "layout/baloot/Layer_Balood_Alert_Exit_Game.csb", "CONFIRM",
                   "CANCEL"};
    game.alerts.abandonTournament = {"GAME_BISAI_TUICHU"};
    game.waiting = {"layout/baloot/Waiting.csb", "animate/baloot/Waiting.ExportJson", {5, 48, 31}};
    game.search = {"layout/baloot/Layer_Baloot_Searching.csb", "SEARCHING_GAME_WAIT", "CANCEL", 3,
                   animationFile("Searching")};
    game.gifts = {"layout/baloot/Layer_Baloot_SendGiftNew.csb", "layout/baloot/Layer_Baloot_Gift_Nums.csb",
                  "layout/baloot/GiftRibbon.csb", BalootConfigHelp::getCartoonConfig, "com_gift_"};
    game.gifts.otherNumber = "BALOOT_GIFT_NUMS";
    game.splash.frame = "res/update/baloot_update_bg_bottom.png";
    game.splash.fill = "res/update/baloot_update_bg_inner.png";
    game.splash.middle = {265, 26, 1, 1};
    game.splash.size = {531, 52};
    game.splash.fillX = 4;
    game.splash.fillTop = 1;
    game.chat = {"Balootplayerid", "", "baloot_face_0", "animate/baloot/Gossips.ExportJson",
                 "sound/baloot/baloot_msg_send.mp3"};
    game.tutorial = {10, 9};
    describeLobby(game.lobby);
    return game;
}

REGISTER_GAME(game);

} // namespace

} // namespace baloot
