#include "app/Game.h"
#include "app/Globals.h"
#include "app/MyApp.h"
#include "app/product/spy/SpyLobby.h"
#include "app/product/spy/common/SpyEntry.h"
#include "app/product/spy/config/SpyConfigHelp.h"
#include "app/product/spy/model/Account.h"
#include "app/product/spy/model/GameUser.h"

namespace spy {

namespace {

std::string matchLayout()
{
    const auto* room = dynamic_cast<const GameUser*>(app->gameUser.get());
    return getLayout(room ? room->hid : SixWriters);
}

Game game()
{
    Game game{GAME_SPY_ID, "spy"};
    game.hall = "spy/views/SpyHallScene";
    game.hallLayout = "layout/spy/Scene_Spy_HallView.csb";
    game.matchLayout = matchLayout;
    game.account = Game::makeAccount<Account>;
    game.room = Game::makeRoom<GameUser>;
    game.match = enterRoom;
    game.login = {Game::Login::ThroughHallOnPhones, false, "spy_join_room"};
    game.button = {5, "spy/login", "SPY", true};
    game.texts = {SpyConfigHelp::getTip, SpyConfigHelp::clearConfig};
    game.sounds = {playSpyEffect, "sound/spy/spy_click.mp3", SoundSwitch::Spy};
    game.alerts = {"layout/spy/Layer_Spy_Exit.csb", "layout/spy/Layer_Spy_Exit.csb"};
    game.alerts.abandon = {"SPY_ABANDON_GAME"};
    game.waiting = {"layout/spy/Waiting.csb", "animate/spy/Waiting.ExportJson", {8, 52, 64}};
    game.gifts = {"layout/spy/Node_Spy_Gift.csb", "layout/spy/Layer_Spy_Gift_Input.csb", "layout/spy/GiftRibbon.csb",
                  SpyConfigHelp::getGiftConfig};
    game.gifts.sheetItem = "layout/spy/Node_Spy_Gift_Item.csb";
    game.gifts.isPaidFirst = game.gifts.keepsPreset = true;
    game.gifts.give = "SPY_GIVE";
    game.gifts.typeNumber = "SPY_INPUT_NUMS";
    // On the splash screen, the logo hangs from the top of the screen, and the tip lies below the progress bar.
    game.splash = {0.35f, 1, {0.5f, 1}, 0.15f, 0.06f, 0.2f};
    game.splash.frame = "res/update/spy_update_bg_bottom.png";
    game.splash.fill = "res/update/spy_update_bg_inner.png";
    game.splash.middle = {};
    game.splash.size = {};
    game.splash.fillX = 13;
    game.splash.fillTop = -13;
    game.splash.percent = 0.5f;
    describeLobby(game.lobby);
    return game;
}

REGISTER_GAME(game);

} // namespace

} // namespace spy
