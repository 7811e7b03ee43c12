#include "app/product/baloot/BalootEntries.h"

#include "app/GameIds.h"
#include "app/Globals.h"
#include "app/MyApp.h"
#include "app/product/baloot/model/Account.h"
#include "app/product/baloot/model/GameUser.h"
#include "app/product/baloot/model/Questions.h"
#include "app/utils/common/JsonValues.h"
#include "app/utils/common/SoundType.h"
#include "app/utils/models/UserData.h"
#include "app/utils/network/HttpRpcCode.h"
#include "app/utils/seats/Seats.h"
#include "app/utils/views/common/Pastimes.h"
#include "app/utils/views/match/RoomEntry.h"
#include "engine/base/Errors.h"
#include "engine/scene/Stage.h"

#include <limits>
#include <tuple>
#include <utility>

namespace baloot {

namespace {

/// What identifies a tournament's start: the session, the tournament's number, and its time, which a server may put
/// off.
using Appointment = std::tuple<std::string, long long, long long>;
Appointment appointment()
{
    const Account& account = app->userData->of<Account>();
    return {app->userData->sessionId, account.matchId(), account.getMatchInfo("begin_time")};
}

/// The last tournament whose table the player has reached, or which they have declined, or where the server has refused
/// them for good. Until the next login, the client does not lead them there by itself again.
Appointment followed;

long long beginOfTournament()
{
    return app->userData->of<Account>().getMatchInfo("begin_time");
}

std::shared_ptr<GameUser> room()
{
    return std::dynamic_pointer_cast<GameUser>(app->gameUser);
}

bool isWaiting()
{
    const ViewBase* scene = AppBase::getRunningScene();
    return scene && scene->network_loading;
}

bool isSearching()
{
    return isWaiting() && room() && room()->isSearching();
}

void endSearch(GameUser& model)
{
    model.endSearch();
    const auto next = std::exchange(model.onSearchLeft, nullptr);
    app->seats->goElsewhere();
    if (next) {
        RoomEntry::hideWaiting();
        notify(next);
    } else if (isWaiting()) {
        RoomEntry::hideWaiting();
        catchLateFinger(*AppBase::getRunningScene()); // a second tap on CANCEL must not press a button behind it
    }
}

/// Gives up the search for other players, unless all seats are taken: then the game begins. If the server does not
/// answer in time, the search ends all the same, and the server receives the farewell later.
void giveUpSearch()
{
    constexpr float kPatience = 3;
    const std::shared_ptr<GameUser> model = room();
    if (!model || model->roomPlayers.size() == 4 || app->seats->isLeaving(*model))
        return;
    app->seats->leave(*model);
    const auto goUnheard = [&model = *model] {
        if (room().get() == &model && isSearching() && app->seats->isLeaving(model))
            endSearch(model);
    };
    if (model->line->isOpen())
        Stage::get().scheduler().once(whileAlive(model.get(), goUnheard), kPatience);
    else
        goUnheard();
}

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
    entry.refusal.texts = {
        {1, "LOGIN_FAULT_NOT_ROOM"}, {2, "COMMON_NOT_GOLD"},    {3, "LOGIN_HAD_PLAY"},  {4, "COMMON_NOT_DIAMONDS"},
        {5, "LOGIN_IN_ROOM"},        {6, "LOGIN_FULL_IN_ROOM"}, {9, "LOGIN_FREE_ROOM"},
    };
    entry.refusalBack = entry.refusal;
    return entry;
}

/// Whether to log in again after a refusal. True if the player may have come too early, since the game server's clock
/// may be up to a minute behind. If not, notes in `followed` that the client makes no further attempt by itself.
bool mayFollowAgain(int status)
{
    constexpr int kNotYet = 1;
    constexpr long long kLongest = 60;
    const long long since = SERVERTIME - beginOfTournament();
    const bool isEarly = since < 0 || (status == kNotYet && since < kLongest);
    if (!isEarly)
        followed = appointment();
    return isEarly;
}

RoomEntry makeTournamentEntry()
{
    RoomEntry entry = makeEntry();
    entry.scene = "baloot/views/race/BalootRaceGameScene";
    entry.answer = kTournamentLogin;
    entry.tries = std::numeric_limits<int>::max();
    entry.refusal.texts = {
        {1, "MATCH_NONE"},          {2, "MATCH_NOT_JOIN"},  {3, "MATCH_NOT_FIND"}, {4, "MATCH_CANT_JOIN"},
        {5, "MATCH_CANT_GET_DATA"}, {8, "MATCH_GAME_OVER"}, {9, "MATCH_CANCEL"},
    };
    entry.refusalBack = entry.refusal;
    return entry;
}

void goToTournament(long long matchId, const GameEntryArgs& args)
{
    const auto model = dynamic_cast<GameUser*>(createPlayerObj(GAME_BALOOT_ID));
    if (!model)
        return;
    model->setKey({kTournamentLogin, matchId});
    model->setRoomType(args.hid);
    RoomEntry entry = makeTournamentEntry();
    entry.tryAgain = [matchId](int status) {
        return matchId == app->userData->of<Account>().matchId() && mayFollowAgain(status);
    };
    entry.isReady = [] {
        const bool isReady = !room()->roomPlayers.empty();
        if (isReady) {
            followed = appointment();
            SoundType::BALOOT_EFFECT(BalootSound::CreateSuccess);
        } else {
            RoomEntry::hideWaiting(); // the player is let in, and can use the hall until they have a seat
        }
        return isReady;
    };
    entry.enter(args);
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
        model->search();
        if (args.ante > 0)
            model->setAnte(args.ante);
        model->registerViewCallback(LeaveAnswer::command, [&model = *model](const json& data) {
            if (toInteger(data, 0) == 1)
                endSearch(model);
            else
                model.onSearchLeft = nullptr;
        });
    }
    entry.isReady = [hid = args.hid] {
        // A running game may have fewer than four players, since some have left.
        const bool isReady = hid == kPrivateHall || room()->roomPlayers.size() == 4 || room()->hasBegun();
        if (isReady) {
            room()->viewCallbackList.erase(LeaveAnswer::command);
            SoundType::BALOOT_EFFECT(BalootSound::CreateSuccess);
        }
        return isReady;
    };
    entry.giveUp = giveUpSearch;
    entry.waitsAtOnce = args.hid != kPrivateHall && !args.isLogin;
    entry.heard = {LeaveAnswer::command, PlayerLeft::command, WaitingNotice::command};
    // After a refusal, looks for another room, unless the player wants this very one: a running game or a friend's
    // table.
    if (!args.isLogin && args.roomId == 0 && args.hid != kPrivateHall)
        entry.tryAgain = [args](int) {
            if (app->seats->isLeaving(*room()))
                endSearch(*room());
            else
                HttpRpcCode::rpcJoinRoom(args.hid, args.ante, args.playModel, std::nullopt);
            return true;
        };
    entry.enter(args);
}

void enterTournament()
{
    followed = {}; // a player who has declined may change their mind
    const Account& account = app->userData->of<Account>();
    const json server = fieldOf(account.getMatchInfo(), "gameServer");
    if (!server.is_object())
        return;
    GameEntryArgs args;
    args.url = toText(server, "url");
    args.port = int(toInteger(server, "port"));
    args.hid = int(toInteger(server, "hid"));
    goToTournament(account.matchId(), args);
}

void comeBackToTournament(const GameEntryArgs& args)
{
    goToTournament(app->gameUser->room_id, args);
}

void followTournament()
{
    constexpr long long kPause = 5; // seconds
    const Account& account = app->userData->of<Account>();
    const bool isDue = account.getMatchInfo("is_enroll") == 1 && account.secondsToMatch() == 0;
    if (!isDue || followed == appointment() || (SERVERTIME - beginOfTournament()) % kPause != 0)
        return;
    if (!hasRecord(account.getMatchInfo(), "gameServer"))
        HttpRpcCode::updatePlayerInfo();
    else if (isSearching())
        leaveSearch(enterTournament);
    else if (!isWaiting() && !isWaitingForSeat())
        enterTournament();
}

void declineTournament()
{
    followed = appointment();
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
