#include "app/product/guess/common/GuessEntry.h"

#include "app/Call.h"
#include "app/Game.h"
#include "app/MyApp.h"
#include "app/Platform.h"
#include "app/product/guess/model/GameUser.h"
#include "app/utils/common/ExitFlow.h"
#include "app/utils/models/UserData.h"
#include "app/utils/views/match/RoomEntry.h"

namespace guess {

namespace {

RoomEntry makeEntry()
{
    RoomEntry entry{"guess/views/DrawGameScene"};
    entry.refusal.title = "GUESS_ERROR_LOGIN";
    entry.refusal.texts = {{1, "GUESS_GET_INFO_ERROR"},
                           {2, "GUESS_TIP9"},
                           {3, "GUESS_ROOM_BEGIN"},
                           {6, "GUESS_ROOM_MAN"},
                           {9, "GUESS_ROOM_NOT_FOUND"}};
    entry.refusalBack = {entry.refusal.texts, "GUESS_ALERT_LOGINFAILURE"};
    entry.refusal.goOn = entry.refusalBack.goOn = findRoom;
    entry.noServer = "GUESS_SESSION_ERROR";
    entry.noServerAlert = AlertView::Message;
    entry.goBack = leaveGame;
    return entry;
}

bool goElsewhere()
{
    if (Call::followPostponed())
        return true;
    const bool hasHall = !app->home().login.findsRoom;
    if (hasHall)
        app->enterHall();
    return hasHall;
}

} // namespace

void enterRoom(const GameEntryArgs& args)
{
    makeEntry().enter(args);
}

void findRoom()
{
    if (app->userData->getGold() < GameUser::kReserve)
        return leaveGame();
    if (!Call::current.isPostponed)
        Call::current.roomId = 0; // any room will do now
    if (!goElsewhere())
        app->enterLoginScene();
}

void leaveGame()
{
    if (!goElsewhere())
        exitGame();
}

} // namespace guess
