#include "app/product/baloot/BalootEntries.h"

#include "app/GameIds.h"
#include "app/Globals.h"
#include "app/MyApp.h"
#include "app/Platform.h"
#include "app/product/baloot/model/Account.h"
#include "app/product/baloot/model/GameUser.h"
#include "app/product/baloot/model/Questions.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/Numbers.h"
#include "app/utils/common/SoundType.h"
#include "app/utils/models/UserData.h"
#include "app/utils/network/HttpRpcCode.h"
#include "app/utils/views/match/RoomEntry.h"
#include "engine/base/Errors.h"

#include <tuple>
#include <utility>

namespace baloot {

namespace {

/// The session, and the player's tournament with its time, which a server may put off.
using Appointment = std::tuple<std::string, long long, long long>;
Appointment appointment()
{
    const Account& account = app->userData->of<Account>();
    return {app->userData->sessionId, account.matchId(), account.getMatchInfo("begin_time")};
}

/// Where he has been led, whatever has come of it.
Appointment followed;
/// He has given up a line that was lost there, and the server plays for him.
bool isCutOff = false;

std::shared_ptr<GameUser> room()
{
    return std::dynamic_pointer_cast<GameUser>(app->gameUser);
}

/// Something covers the hall: the player looks for others, or is on his way to a table.
bool isWaiting()
{
    const ViewBase* scene = AppBase::getRunningScene();
    return scene && scene->network_loading;
}

bool isSearching()
{
    return isWaiting() && room() && room()->isSearching && !room()->isReconnection;
}

/// Its window takes the touches a moment longer: a second one would fall on the room behind it.
void endSearch(GameUser& model)
{
    constexpr float kSecondTouch = 0.5f;
    model.giveWay();
    model.isSearching = false;
    if (const auto next = std::exchange(model.onSearchLeft, nullptr)) {
        RoomEntry::hideWaiting();
        notify(next);
    } else if (isWaiting()) {
        delayCallBack(AppBase::getRunningScene()->network_loading, kSecondTouch, RoomEntry::hideWaiting);
    }
}

/// The server may say that the table is full. If it says nothing, it hears of him later.
void giveUpSearch()
{
    constexpr float kPatience = 3;
    const std::shared_ptr<GameUser> model = room();
    if (!model || model->roomPlayers.size() == 4)
        return;
    if (!model->line->isStanding())
        return endSearch(*model);
    model->ask(AskLeave{});
    delayCallBack(AppBase::getRunningScene()->network_loading, kPatience, whileAlive(model.get(), [&model = *model] {
                      if (isSearching())
                          endSearch(model);
                  }));
}

/// The server has let him in to the tournament, and has no seat for him yet.
bool isWaitingForSeat()
{
    return room() && room()->isMatch && room()->match_id == app->userData->of<Account>().matchId() &&
           room()->line->isConnected();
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
    entry.data = [](bool isBack) -> json {
        if (!isBack || room()->match_id == app->userData->of<Account>().matchId())
            return json{room()->match_id, room()->playerId};
        app->enterHall(); // that tournament is over for him
        return nullptr;
    };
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
        model->registerViewCallback(LeaveAnswer::command, [&model = *model](const json& data) {
            if (toInteger(data, 0) != 1)
                return void(model.onSearchLeft = nullptr);
            model.line->close(); // it has heard him
            endSearch(model);
        });
    }
    entry.data = [logIn = entry.data](bool isBack) {
        if (room()->isSearching)
            room()->roomPlayers.clear(); // some may have left while the line was lost
        return logIn(isBack);
    };
    entry.isReady = [hid = args.hid] {
        const bool isReady = hid == kPrivateHall || room()->roomPlayers.size() == 4;
        if (isReady) {
            room()->viewCallbackList.erase(LeaveAnswer::command);
            SoundType::BALOOT_EFFECT(BalootSound::CreateSuccess);
        }
        return isReady;
    };
    entry.giveUp = giveUpSearch;
    entry.waitsAtOnce = args.hid != kPrivateHall && !args.isLogin;
    entry.heard = {LeaveAnswer::command, PlayerLeft::command, WaitingNotice::command};
    // Who comes back to a game, or to a friend's table, wants that one.
    if (!args.isLogin && args.roomId == 0 && args.hid != kPrivateHall)
        entry.tryAgain = [args] { HttpRpcCode::rpcJoinRoom(args.hid, args.ante, args.playModel, std::nullopt); };
    entry.enter(args);
}

void enterTournament()
{
    const json server = fieldOf(app->userData->of<Account>().getMatchInfo(), "gameServer");
    const auto model = server.is_object() ? dynamic_cast<GameUser*>(createPlayerObj(GAME_BALOOT_ID)) : nullptr;
    if (!model)
        return;
    GameEntryArgs args;
    args.url = toText(server, "url");
    args.port = int(toInteger(server, "port"));
    args.hid = int(toInteger(server, "hid"));
    model->isMatch = true;
    model->match_id = app->userData->of<Account>().matchId();
    model->setRoomType(args.hid);
    if (app->userData->of<Account>().secondsToMatch() == 0)
        followed = appointment();
    RoomEntry entry = makeTournamentEntry();
    entry.isReady = [] {
        const bool isReady = !room()->roomPlayers.empty();
        if (isReady)
            followed = appointment(); // also when he was early
        else
            RoomEntry::hideWaiting(); // he is in, and the hall is his until he has a seat
        return isReady;
    };
    entry.enter(args);
}

void followTournament()
{
    constexpr long long kPause = 5; // seconds
    const Account& account = app->userData->of<Account>();
    const bool isDue = account.getMatchInfo("is_enroll") == 1 && account.secondsToMatch() == 0;
    if (!isDue || (followed == appointment() && !isCutOff))
        return;
    if (isCutOff || !hasRecord(account.getMatchInfo(), "gameServer")) { // some servers name it only now
        if (SERVERTIME % kPause == 0)
            HttpRpcCode::updatePlayerInfo();
    } else if (isSearching()) {
        leaveSearch(enterTournament);
    } else if (!isWaiting() && !isWaitingForSeat()) {
        enterTournament();
    }
}

void awaitTournament()
{
    isCutOff = true;
}

void resumeTournament()
{
    if (std::exchange(isCutOff, false))
        followed = {};
}

void leaveSearch(std::function<void()> next)
{
    if (!isSearching())
        return notify(next);
    const bool isAsked = std::exchange(room()->onSearchLeft, std::move(next)) != nullptr;
    if (!isAsked)
        giveUpSearch();
}

} // namespace baloot
