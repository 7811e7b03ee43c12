#include "app/Game.h"
#include "app/product/yahtzee/YahtzeeLobby.h"
#include "app/product/yahtzee/common/YahtzeeEntries.h"
#include "app/product/yahtzee/config/YahtzeeConfigHelp.h"
#include "app/product/yahtzee/model/Account.h"
#include "app/product/yahtzee/model/GameUser.h"

namespace yahtzee {

namespace {

LobbyStyle::Header hallHeader()
{
    LobbyStyle::Header header;
    header.name = "ttf_head_name";
    header.nameWidth = 148;
    header.face = "node_head";
    header.faceSize = 76;
    header.expBar = "exp_bar";
    header.gold = "recharge_gold";
    header.diamonds = "recharge_diamond";
    header.progress = YahtzeeConfigHelp::getCurExp;
    return header;
}

Game diceGame()
{
    Game game{GAME_YAHTZEE_ID, "yahtzee"};
    game.sheets = {{"resources_sd/ludo_hall", "resources_sd/yahtzee_leagues"},
                   {"resources_sd/ludo_ranking_grad", "resources_sd/yahtzee_ranking_grad"},
                   {"resources_sd/ludo_levelup", "resources_sd/yahtzee_levelup"}};
    game.hall = "yahtzee/views/YahtzeeHallScene";
    game.hallLayout = "layout/yahtzee/Scene_Yahtzee_Hall.csb";
    game.matchLayout = [] { return std::string("layout/yahtzee/Scene_Yahtzee_Game.csb"); };
    game.room = Game::makeRoom<GameUser>;
    game.match = enterRoom;
    game.account = Game::makeAccount<Account>;
    game.line.heedsHost = true;
    game.login = {Game::Login::Straight, false, "join_room"};
    game.button = {3, "yahtzee_sd/login", "YAHTZEE", true};
    game.texts = {YahtzeeConfigHelp::getTip, YahtzeeConfigHelp::clearConfig, YahtzeeConfigHelp::getChatInfo};
    game.sounds = {playYahtzeeEffect, "click", SoundSwitch::Yahtzee, "", "cancel-click", "dice-click"};
    game.alerts = {"layout/yahtzee/Layer_Alert.csb", "layout/yahtzee/Layer_Yahtzee_Alert_Exit.csb"};
    game.alerts.abandon = {"YA_ABANDON_GAME"};
    game.waiting = {"layout/yahtzee/Waiting.csb", "animate/yahtzee/Waiting.ExportJson", {11, 74, 134}};
    game.gifts = {"layout/yahtzee/Layer_Yahtzee_Send_Gift.csb", "layout/yahtzee/Layer_Yahtzee_Gift_Nums.csb",
                  "layout/yahtzee/GiftRibbon.csb"};
    game.gifts.gifts = YahtzeeConfigHelp::getGiftConfig;
    game.gifts.cell = {120, 200};
    game.gifts.pitch = 126;
    game.gifts.give = "SEND";
    game.gifts.otherNumber = "YA_OTHER_NUM";
    game.gifts.typeNumber = "YA_INPUT_TEXT";
    game.gifts.cancel = "YA_PVP_CANCEL";
    game.chat = {"YahtzeePlayerid", "yahtzeesettinggamechat"};
    game.chat.gossips = "animate/yahtzee/Gossips.ExportJson";
    game.chat.hint = "YA_START_TYPING";
    game.chat.isDuel = game.chat.isLow = true;
    game.tutorial = {19, 18};
    game.lobby.header = hallHeader();
    game.lobby.ante = {"num_ttf", ""};
    game.lobby.code = {"YA_FRIENDS_ENTERCODE", true};
    describeLobby(game.lobby);
    return game;
}

REGISTER_GAME(diceGame);

} // namespace

} // namespace yahtzee
