#include "app/Game.h"
#include "app/product/guess/GuessLobby.h"
#include "app/product/guess/common/GuessEntry.h"
#include "app/product/guess/config/GuessConfigHelp.h"
#include "app/product/guess/model/GameUser.h"

namespace {

Game drawing()
{
    Game game{GAME_GUESS_ID, "guess"};
    game.matchLayout = [] { return std::string("layout/guess/Scene_Guess_Hall.csb"); };
    game.room = Game::makeRoom<guess::GameUser>;
    game.match = guess::enterRoom;
    game.line.heedsHost = true;
    game.login.back = Game::Login::Straight;
    game.login.findsRoom = true;
    game.login.tooPoor = "GUESS_TIP9";
    game.button = {4, "guess_sd/login", "DRAW", true};
    game.texts = {GuessConfigHelp::getTip, GuessConfigHelp::clearConfig};
    game.sounds = {playGuessEffect, "click", SoundSwitch::Guess, "guess_story_egg"};
    game.alerts = {"layout/guess/Layer_Guess_Alert.csb", "layout/guess/Layer_Guess_Alert.csb"};
    game.alerts.abandon = {"GUESS_ABANDON_GAME"};
    game.alerts.isTopForTurn = true; // the word, and the time
    game.waiting = {"layout/guess/Waiting.csb", "animate/guess/Waiting.ExportJson", {169, 78, 10}};
    game.gifts = {"layout/guess/Node_Guess_Gift.csb", "layout/guess/Layer_Guess_Gift_Input.csb",
                  "layout/guess/GiftRibbon.csb", GuessConfigHelp::getGiftConfig};
    game.gifts.sheetItem = "layout/guess/Node_Guess_Gift_Item.csb";
    game.gifts.isPaidFirst = true;
    game.gifts.give = "GUESS_SONG";
    game.gifts.send = "GUESS_SEND";
    game.gifts.otherNumber = "GUESS_OTHER_NUM";
    game.gifts.typeNumber = "GUESS_INPUT_TEXT";
    game.gifts.cancel = "GUESS_CANCEL";
    guess::describeLobby(game.lobby);
    return game;
}

REGISTER_GAME(drawing);

} // namespace
