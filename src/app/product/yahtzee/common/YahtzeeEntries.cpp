#include "app/product/yahtzee/common/YahtzeeEntries.h"

#include "app/MyApp.h"
#include "app/product/yahtzee/model/BattleSearch.h"
#include "app/product/yahtzee/model/GameUser.h"
#include "app/utils/views/match/RoomEntry.h"

namespace yahtzee {

namespace {

RoomEntry makeEntry()
{
    RoomEntry entry{"yahtzee/views/YahtzeeGameScene"};
    entry.noServer = "YA_SESSION_ERROR";
    entry.noServerAlert = AlertView::Message;
    entry.refusal.title = "YA_ERROR_LOGIN";
    entry.refusal.texts = {
        {1, "YA_GET_INFO_ERROR"}, {2, "YA_BUYSHOP_LACKOFGOLD"}, {3, "YA_ROOM_BEGIN"},
        {6, "YA_ROOM_MAN"},       {9, "YA_ROOM_NOT_FOUND"},
    };
    entry.refusalBack = entry.refusal;
    entry.onRefused = [] { app->enterHall(); };
    return entry;
}

/// Whether the room has the player's state, without which the match scene can't open.
bool isToldOfPlayer()
{
    return dynamic_cast<const GameUser&>(*app->gameUser).getMyInfo();
}

} // namespace

void enterRoom(const GameEntryArgs& args)
{
    RoomEntry entry = makeEntry();
    entry.isReady = isToldOfPlayer;
    if (args.hid == RankedHall && app->gameUser)
        BattleSearch::attend(entry, args.isLogin);
    entry.enter(args);
}

} // namespace yahtzee
