#include "tests/ways/Places.h"

#include "app/GameIds.h"
#include "app/product/ludo/common/RoomKind.h"
#include "app/product/ludo/model/Questions.h"
#include "app/product/yahtzee/model/Questions.h"
#include "server/lobby/Halls.h"

namespace ways {

namespace {

constexpr int kLudoStart = ludo::AskStart::command, kDiceStart = yahtzee::AskStart::command;
constexpr const char *kForTwo = "scrollview/1 btn_play", *kForFour = "scrollview/3 btn_play",
                     *kOutOfLudo = "btn_menu bg_alpha_2 btn_sure", *kOutOfBaloot = "btn_home btn_sure",
                     *kQuickBattle = "@mode_12 btn_match";

} // namespace

const Place kLudoForTwo{"LudoForTwo", GAME_LUDO_ID, 0, kForTwo, kOutOfLudo, kOutOfLudo, kForFour};
const Place kLudoForFour{"LudoForFour", GAME_LUDO_ID, 0, kForFour, kOutOfLudo, kOutOfLudo, kForTwo};
const Place kOwnLudoTable{"OwnLudoTable", GAME_LUDO_ID, 0,       "scrollview/4 btn_play",
                          kOutOfLudo,     kOutOfLudo,   kForTwo, kLudoStart};
const Place kFriendsLudoTable{"FriendsLudoTable", GAME_LUDO_ID, ludo::PrivateRoom, "",
                              kOutOfLudo,         kOutOfLudo,   kForTwo,           kLudoStart};
const Place kOwnLudoTeam{"OwnLudoTeam",       GAME_LUDO_ID, 0,      "scrollview/2 btn_play",
                         "btn_back btn_sure", kOutOfLudo,   kForTwo};
const Place kFriendsLudoTeam{"FriendsLudoTeam", GAME_LUDO_ID, server::kLudoTeamHall, "", "btn_back btn_sure",
                             kOutOfLudo,        kForTwo};
const Place kBalootSearch{"BalootSearch", GAME_BALOOT_ID, 0, "ck_1", "btn_give_up", kOutOfBaloot, "ck_2"};
const Place kOwnBalootTable{"OwnBalootTable", GAME_BALOOT_ID, 0, "ck_5 btn_create", kOutOfBaloot, kOutOfBaloot, "ck_1"};
const Place kDiceSearch{"DiceSearch",        GAME_YAHTZEE_ID,    0, kQuickBattle, "btn_cancel",
                        "btn_back btn_sure", "btn_add btn_match"};
const Place kFriendsDiceTable{
    "FriendsDiceTable", GAME_YAHTZEE_ID, server::kDiceFriendsHall, "", "btn_back", "btn_back btn_sure",
    kQuickBattle,       kDiceStart};
const Place kSpyRoom{
    "SpyRoom", GAME_SPY_ID, 0, "character_room", "btn_back", "btn_back btn_sure", "character_room_double"};
const Place kDrawingRoom{"DrawingRoom", GAME_GUESS_ID, 0, "", "btn_close", "btn_close btn_sure", ""};

} // namespace ways
