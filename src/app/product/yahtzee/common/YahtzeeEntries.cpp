#include "app/product/yahtzee/common/YahtzeeEntries.h"

#include "app/GlobalFun.h"
#include "app/MyApp.h"
#include "app/product/yahtzee/model/GameUser.h"
#include "app/utils/models/UserData.h"
#include "app/utils/network/HttpRpcCode.h"
#include "app/utils/views/match/RoomEntry.h"
#include "engine/base/Errors.h"

namespace yahtzee {

namespace {

RoomEntry makeEntry()
{
    RoomEntry entry{"yahtzee/views/YahtzeeGameScene"};
    entry.title = "YA_ERROR_LOGIN";
    entry.noServer = "YA_SESSION_ERROR";
    entry.refusals = {
        {1, "YA_GET_INFO_ERROR"}, {2, "YA_BUYSHOP_LACKOFGOLD"}, {3, "YA_ROOM_BEGIN"},
        {6, "YA_ROOM_MAN"},       {9, "YA_ROOM_NOT_FOUND"},
    };
    entry.onRefused = [] { app->enterHall(); };
    return entry;
}

GameUser& room()
{
    return dynamic_cast<GameUser&>(*app->gameUser);
}

/// Friends wait for each other at the board.
bool isComplete()
{
    return room().getMyInfo() && (room().getOpponent() || room().getKind() == RoomKind::Friends);
}

/// The hall shows that an opponent is being looked for. The line stays open meanwhile.
void waitInHall()
{
    const bool isAlone = room().getMyInfo() && !room().getOpponent();
    if (!isAlone || room().getKind() != RoomKind::Ranked || app->userData->isJoin)
        return;
    app->userData->currentHid = RankedHall;
    app->userData->isMatching = true;
    app->enterHall();
}

} // namespace

void enterRoom(const GameEntryArgs& args)
{
    GlobalFun::loadAhead("yahtzee_game");
    RoomEntry entry = makeEntry();
    entry.isReady = isComplete;
    entry.onWaiting = waitInHall;
    const auto search = args.get<SearchEntry>();
    if (args.hid == RankedHall)
        entry.tryAgain = search.joinAgain;
    entry.heard = {SearchEnded::command};
    if (app->gameUser)
        app->gameUser->registerViewCallback(SearchEnded::command, [search](const json& data) {
            if (!SearchEnded::read(data).isCancelled)
                return;
            notify(search.onCancelled);
            HttpRpcCode::rpcCancelMatching();
        });
    entry.enter(args);
}

std::string getLoginTip(int status)
{
    return makeEntry().getRefusal(status);
}

} // namespace yahtzee
