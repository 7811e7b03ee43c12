#include "app/utils/views/LoginReply.h"

#include "app/Game.h"
#include "app/GameIds.h"
#include "app/Globals.h"
#include "app/MyApp.h"
#include "app/Platform.h"
#include "app/utils/common/JsonValues.h"
#include "app/utils/config/ClientTexts.h"
#include "app/utils/models/BaseUser.h"
#include "app/utils/models/UserData.h"
#include "app/utils/network/Claims.h"
#include "app/utils/network/HttpRpcCode.h"
#include "app/utils/network/RoomReply.h"
#include "app/utils/seats/Seats.h"
#include "app/utils/views/LoginSceneWin.h"
#include "app/utils/views/common/AlertView.h"
#include "app/utils/views/lobby/HallScene.h"
#include "engine/io/Json.h"
#include "engine/io/Preferences.h"

#include <utility>

using nlohmann::json;

namespace {

constexpr int kTeamHall = 2;
constexpr const char* kTeam = "ludo_team"; // the `etype` that tells the hall to lead the player back into their team

LoginRoute hall(GameEntryArgs args = {})
{
    args.isLogin = true;
    return {LoginRoute::Hall, std::move(args)};
}

LoginRoute hallWithServer(const std::string& etype, const json& server, int hid)
{
    GameEntryArgs args;
    args.etype = etype;
    args.url = toText(server, "url");
    args.port = int(toInteger(server, "port"));
    args.hid = hid;
    return hall(args);
}

void say(const std::string& title, const std::string& content, const std::function<void()>& onOk)
{
    AlertView::show({title, content, onOk}, AlertView::Message);
}

const Game* gameOf(const json& room)
{
    return Game::find(int(toInteger(room, "game_id")));
}

/// What the code of a refused login means for the player.
struct Refusal {
    /// The text that they read. If it is empty, the server's message shows.
    std::string title, text;
    /// See LoginReply::isFinal().
    bool isFinal;
};

Refusal refusalOf(long long code, const Game& game)
{
    const auto failed = [](const char* text, bool isFinal) {
        return Refusal{clientTexts.get("LOGIN_FAIL"), clientTexts.get(text), isFinal};
    };
    switch (code) {
    case 402: return failed(Platform::isDesktop() ? "LOGIN_FAIL_CHECK" : "NOT_ABLE_TO_CONNECT", false);
    case 409: return failed("LOGIN_FAULT_NOT_ROOM", true);
    case 410: return failed("PLEASE_LOGIN", true);
    case 600: return {"", game.login.tooPoor.empty() ? "" : game.text(game.login.tooPoor), true};
    default: return {"", "", false};
    }
}

} // namespace

void LoginReply::handle(const std::function<void()>& onRefused) const
{
    if (!succeeded())
        return showRefusal(onRefused);
    takeAccount();
    follow(route());
}

// ---- The account

bool LoginReply::succeeded() const
{
    const long long code = toInteger(reply_, "code");
    return (code == 401 || code == 403) && fieldOf(reply_, "player").is_object() &&
           fieldOf(reply_, "account").is_object();
}

bool LoginReply::isFinal() const
{
    return refusalOf(toInteger(reply_, "code"), call_.game()).isFinal;
}

void LoginReply::takeAccount() const
{
    const json& account = fieldOf(reply_, "account");
    const json& player = fieldOf(reply_, "player");
    const long long playerId = toInteger(player, "playerId");
    if (Preferences::text("playerId").empty())
        Preferences::setText("playerId", std::to_string(playerId));

    app->userData = std::make_unique<UserData>(playerId, toInteger(account, "aid"), toText(reply_, "sessionId"));
    app->userData->gameId = call_.gameId;
    app->userData->defaultName = accName_;
    app->userData->updateInfo(account, player);
    Call::current.isUntold = call_.isBattle;
    takeOptionalParts();

    LANGUAGE = app->userData->getLanguage();
    Game::changeLanguage();
    Claims::claimAfterLogin();
}

void LoginReply::takeOptionalParts() const
{
    UserData& account = *app->userData;
    if (const json& gift = fieldOf(reply_, "dayGift"); gift.is_object()) {
        account.isTodayGift = int(toInteger(gift, "isTodayGift"));
        account.dayIndex = int(toInteger(gift, "dayIndex"));
    }
    account.updateParts(reply_);
    if (hasField(reply_, "hall"))
        account.setHallData(reply_["hall"]);
    if (hasField(reply_, "league"))
        account.league = reply_["league"];
    const json& notice = fieldOf(reply_, "rankingNotice");
    if (hasField(notice, "current_ranking_index") && hasField(notice, "last_ranking_index")) {
        account.setCurrentRrankingIndex(int(toInteger(notice, "current_ranking_index")));
        account.setLastRankingIndex(int(toInteger(notice, "last_ranking_index")));
    }
}

// ---- Where the player goes next

LoginRoute LoginReply::route() const
{
    if (hasRecord(reply_, "room") && !isLeft(placeOfRoom()))
        return routeToRoom();
    const bool isOwnTeam = call_.teamId && isTeamNamed() && call_.teamId == placeOfTeam().key.number;
    if (isOwnTeam && !isLeft(placeOfTeam()))
        return routeToTeam();
    if (call_.teamId || (call_.roomId && !call_.isBattle))
        return hall(call_.entry());
    if (hasRecord(reply_, "teamInfo") && call_.game().id == GAME_LUDO_ID && !isLeft(placeOfTeam()))
        return isTeamNamed() ? routeToTeam() : hall();
    if (hasRecord(fieldOf(reply_, "matchInfo"), "gameServer"))
        return routeToTournament();
    return hall();
}

Seat::Place LoginReply::placeOfRoom() const
{
    return Seats::placeOf(reply_, toInteger(fieldOf(reply_, "player"), "playerId"));
}

Seat::Place LoginReply::placeOfTeam() const
{
    Seat::Place place = Seats::placeOf(fieldOf(reply_, "teamInfo"), toInteger(fieldOf(reply_, "player"), "playerId"));
    place.gameId = GAME_LUDO_ID;
    place.key = {Seats::kTeamLogin, toInteger(reply_, "teamId")};
    place.hid = kTeamHall;
    return place;
}

/// Whether the player is leaving this seat, and must not be led back there. Returns false for the room that the login
/// of a game without a hall has found: the player has just opened that game.
bool LoginReply::isLeft(const Seat::Place& place) const
{
    const bool isWanted = call_.game().login.findsRoom && place.gameId == call_.game().id;
    const bool isCancelled = place.key.login == TcpFrame::Login && app->seats->hasCancelledJoin();
    return !isWanted && (app->seats->isLeaving(place) || isCancelled);
}

LoginRoute LoginReply::routeToRoom() const
{
    const json& server = fieldOf(reply_, "gameServer");
    const json& room = fieldOf(reply_, "room");
    if (!hasRecord(reply_, "gameServer"))
        return hall();
    const Game* game = gameOf(room);
    if (!game)
        return {LoginRoute::Stay};
    const Game::Login::Way way = game->login.back;
    if (way == Game::Login::Straight || (way == Game::Login::ThroughHallOnPhones && Platform::isDesktop()))
        return {LoginRoute::Match};
    LoginRoute route = hallWithServer(game->name, server, int(toInteger(room, "hid")));
    route.args.gameId = game->id;
    route.rejoins = true;
    return route;
}

bool LoginReply::isTeamNamed() const
{
    const json& team = fieldOf(reply_, "teamInfo");
    return hasRecord(team, "gameServer") && hasField(team, "teamId") && hasField(team, "team_players");
}

LoginRoute LoginReply::routeToTeam() const
{
    const json &team = fieldOf(reply_, "teamInfo"), &room = fieldOf(team, "room"); // some servers name no room
    LoginRoute route = hallWithServer(kTeam, fieldOf(team, "gameServer"), kTeamHall);
    route.args.teamId = toInteger(reply_, "teamId");
    route.args.ante = toInteger(room, "ante");
    route.args.playModel = int(toInteger(room, "play"));
    return route;
}

LoginRoute LoginReply::routeToTournament() const
{
    const json& match = fieldOf(reply_, "matchInfo");
    const json& server = fieldOf(match, "gameServer");
    LoginRoute route = hallWithServer("balootMatch", server, int(toInteger(match, "hid")));
    route.args.gameId = int(toInteger(server, "game_id"));
    route.args.isTournament = true;
    return route;
}

bool LoginReply::isCalledTo(const json& room) const
{
    const long long number = toInteger(room, "room_id");
    return (call_.roomId && call_.roomId == number) ||
           (call_.teamId && (call_.teamId == number || call_.teamId == toInteger(reply_, "teamId")));
}

/// Puts off the call until the match is over, unless the player was called to this match. An earlier call to friends
/// that still waits is replaced only by another call to friends.
void LoginReply::postponeCall() const
{
    Call& call = Call::current;
    const json& room = fieldOf(reply_, "room");
    const bool isElsewhere = call_.roomId && !call_.isBattle && !isCalledTo(room);
    if (call_.game().login.findsRoom && gameOf(room) == &call_.game() && !isElsewhere)
        return;
    const bool isAwaited = call.isPostponed && call.involvesFriends() && call.playerId == app->userData->playerId;
    if (isAwaited && !call_.involvesFriends())
        return;
    if (!isCalledTo(room)) {
        call = call_;
        call.isPostponed = true;
        call.playerId = app->userData->playerId;
    } else if (!isAwaited) {
        call = {};
    }
    call.isUntold = false;
}

void LoginReply::resumeSeats(const LoginRoute& route) const
{
    const bool isInRoom = route.way == LoginRoute::Match || route.rejoins, isInTeam = route.args.etype == kTeam;
    app->seats->resume(isInRoom ? placeOfRoom() : isInTeam ? placeOfTeam() : Seat::Place());
    if (!isInTeam && isTeamNamed())
        app->seats->leave(placeOfTeam());
    if (!isInRoom && app->seats->hasCancelledJoin())
        app->seats->leave(placeOfRoom());
}

void LoginReply::follow(const LoginRoute& route) const
{
    const json& room = fieldOf(reply_, "room");
    resumeSeats(route);
    // Some games' logins find a room by themselves, but none while the player still has a seat elsewhere.
    const bool lacksRoom = call_.game().login.findsRoom && route.way == LoginRoute::Hall && !route.rejoins;
    if (lacksRoom && app->seats->isOnWayOut())
        return app->seats->leaveFirst(
            [call = call_] { Platform::isDesktop() ? LoginSceneWin::logInAgain(call) : app->enterLoginScene(); });
    // Some matches keep even a player who has given up. The login then finds no other room, so the player goes back.
    if (lacksRoom && app->seats->hasGivenUp(placeOfRoom())) {
        postponeCall();
        return app->seats->comeBack(placeOfRoom());
    }
    if (route.way == LoginRoute::Match || route.rejoins)
        postponeCall();
    else if (std::exchange(Call::current.isPostponed, false) && Platform::isDesktop())
        Call::current = call_; // the player's new choice replaces the postponed call
    if (route.way == LoginRoute::Match)
        return gotoGameScene(reply_, true);
    if (route.rejoins) {
        Platform::gameId = route.args.gameId; // the room's game, though the client may have been opened for another
        BaseUser* model = createPlayerObj(route.args.gameId);
        if (!model)
            return;
        model->setRoomInfo(room);
        model->setReconnection(true);
    }
    if (route.way == LoginRoute::Hall)
        app->enterHall(route.args);
    else
        MyApp::sayMissing("game " + std::to_string(room.is_null() ? call_.gameId : toInteger(room, "game_id")));
}

// ---- Refusals

void LoginReply::showRefusal(const std::function<void()>& onOk) const
{
    const Refusal refusal = refusalOf(toInteger(reply_, "code"), call_.game());
    if (!refusal.text.empty())
        return say(refusal.title, refusal.text, onOk);
    const std::string message = toText(reply_, "msg");
    const auto sayThatItFailed = [title = clientTexts.get("LOGIN_FAIL"), onOk] {
        say(title, clientTexts.get("NOT_ABLE_TO_CONNECT"), onOk);
    };
    if (message.empty())
        sayThatItFailed();
    else if (onOk)
        AlertView::show({"", message, sayThatItFailed}, AlertView::Toast);
    else
        AlertView::toast(message);
}
