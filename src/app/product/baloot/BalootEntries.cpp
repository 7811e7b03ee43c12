#include "app/product/baloot/BalootEntries.h"

#include "app/GameIds.h"
#include "app/MyApp.h"
#include "app/Platform.h"
#include "app/product/baloot/model/GameUser.h"
#include "app/product/baloot/model/Questions.h"
#include "app/utils/common/SoundType.h"
#include "app/utils/models/UserData.h"
#include "app/utils/network/HttpRpcCode.h"
#include "app/utils/views/match/RoomEntry.h"

namespace baloot {

namespace {

std::shared_ptr<GameUser> room()
{
    return std::dynamic_pointer_cast<GameUser>(app->gameUser);
}

RoomEntry makeEntry()
{
    RoomEntry entry{"baloot/views/BalootGameScene"};
    entry.noServer = "BALOOT_NETWORK_ERROR";
    entry.goBack = [] { app->enterLoginScene(); };
    entry.data = [](bool isBack) {
        return RoomEntry::roomLogin(isBack, isBack ? json::array({Platform::isWarWithFriends}) : json::array());
    };
    entry.refusal.texts = {
        {1, "LOGIN_FAULT_NOT_ROOM"}, {2, "COMMON_NOT_GOLD"},    {3, "LOGIN_HAD_PLAY"},  {4, "COMMON_NOT_DIAMONDS"},
        {5, "LOGIN_IN_ROOM"},        {6, "LOGIN_FULL_IN_ROOM"}, {9, "LOGIN_FREE_ROOM"},
    };
    entry.refusalBack = entry.refusal;
    return entry;
}

RoomEntry makeTournamentEntry()
{
    RoomEntry entry = makeEntry();
    entry.scene = "baloot/views/race/BalootRaceGameScene";
    entry.login = entry.answer = kTournamentLogin;
    entry.data = [](bool) { return json{room()->match_id, room()->playerId}; };
    entry.refusal.texts = {
        {1, "MATCH_NONE"},          {2, "MATCH_NOT_JOIN"},  {3, "MATCH_NOT_FIND"}, {4, "MATCH_CANT_JOIN"},
        {5, "MATCH_CANT_GET_DATA"}, {8, "MATCH_GAME_OVER"}, {9, "MATCH_CANCEL"},
    };
    entry.refusalBack = entry.refusal;
    return entry;
}

} // namespace

void enterHallForTournament()
{
    GameEntryArgs args;
    args.own = HallEntry{true};
    app->enterHall(args);
}

void enterRoom(const GameEntryArgs& args)
{
    RoomEntry entry = makeEntry();
    const std::shared_ptr<GameUser> model = room();
    if (model) {
        model->isSearching = true;
        if (args.ante > 0)
            model->setAnte(args.ante);
        model->registerViewCallback(LeaveAnswer::command, [line = model->line](const json& data) {
            if (toInteger(data, 0) != 1)
                return;
            RoomEntry::hideWaiting();
            line->close();
        });
    }
    entry.isReady = [hid = args.hid] {
        const bool isReady = hid == kPrivateHall || room()->roomPlayers.size() == 4;
        if (isReady) {
            room()->viewCallbackList.erase(LeaveAnswer::command);
            SoundType::BALOOT_EFFECT(12);
        }
        return isReady;
    };
    entry.giveUp = [] {
        if (room() && room()->roomPlayers.size() < 4)
            room()->ask(AskLeave{});
    };
    entry.heard = {LeaveAnswer::command};
    // Who comes back to a game, or to a friend's table, wants that one.
    if (!args.isLogin && args.roomId == 0 && args.hid != kPrivateHall)
        entry.tryAgain = [args] { HttpRpcCode::rpcJoinRoom(args.hid, args.ante, args.playModel, std::nullopt); };
    entry.enter(args);
}

void enterTournament()
{
    const json server = fieldOf(app->userData->getMatchInfo(), "gameServer");
    const auto model = server.is_object() ? dynamic_cast<GameUser*>(createPlayerObj(GAME_BALOOT_ID)) : nullptr;
    if (!model)
        return;
    GameEntryArgs args;
    args.url = toText(server, "url");
    args.port = int(toInteger(server, "port"));
    args.hid = int(toInteger(server, "hid"));
    model->isMatch = true;
    model->match_id = app->userData->getBalootMathId();
    model->setRoomType(args.hid);
    RoomEntry entry = makeTournamentEntry();
    entry.isReady = [] { return !room()->roomPlayers.empty(); };
    entry.enter(args);
}

} // namespace baloot
