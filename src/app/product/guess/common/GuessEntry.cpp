#include "app/product/guess/common/GuessEntry.h"

#include "app/Game.h"
#include "app/Globals.h"
#include "app/MyApp.h"
#include "app/utils/common/ExitFlow.h"
#include "app/utils/views/LoginReply.h"
#include "app/utils/views/match/RoomEntry.h"

namespace guess {

namespace {

RoomEntry makeEntry()
{
    RoomEntry entry{"guess/views/DrawGameScene"};
    entry.data = [](bool isBack) { return RoomEntry::roomLogin(isBack, json::array({LANGUAGE})); };
    entry.back = RoomLine::Together;
    entry.refusal.title = "GUESS_ERROR_LOGIN";
    entry.refusal.texts = {{1, "GUESS_GET_INFO_ERROR"},
                           {2, "GUESS_TIP9"},
                           {3, "GUESS_ROOM_BEGIN"},
                           {6, "GUESS_ROOM_MAN"},
                           {9, "GUESS_ROOM_NOT_FOUND"}};
    entry.refusalBack = {entry.refusal.texts, "GUESS_ALERT_LOGINFAILURE"};
    entry.onRefused = leaveGame;
    entry.noServer = "GUESS_SESSION_ERROR";
    entry.goBack = leaveGame;
    return entry;
}

} // namespace

void enterRoom(const GameEntryArgs& args)
{
    makeEntry().enter(args);
}

/// There is no hall. Who has opened the client for something else gets there now, and who was not let in stays where he
/// came from.
void leaveGame()
{
    if (LoginLaunch::followNext())
        return;
    if (!app->home().login.findsRoom)
        app->enterHall();
    else
        exitGame();
}

} // namespace guess
