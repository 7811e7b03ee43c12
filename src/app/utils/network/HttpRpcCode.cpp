#include "app/utils/network/HttpRpcCode.h"

#include "app/Game.h"
#include "app/MyApp.h"
#include "app/utils/common/JsonValues.h"
#include "app/utils/models/BaseUser.h"
#include "app/utils/models/UserData.h"
#include "app/utils/network/RoomReply.h"
#include "engine/base/Errors.h"
#include "engine/scene/Stage.h"

#include <memory>
#include <utility>

using nlohmann::json;

namespace {

long long ownPlayerId()
{
    return app->userData ? app->userData->playerId : 0;
}

/// Whether `app->userData` is the player's account in this game.
bool isOfAccount(int gameId)
{
    return !gameId || gameId == app->userData->gameId;
}

} // namespace

// ---- Rooms and matches

void HttpRpcCode::rpcJoinRoom(int hid, long long ante, int playModel, std::optional<bool> team, Callback before)
{
    GameEntryArgs args;
    args.team = team.value_or(false);
    args.ante = ante;
    args.playModel = playModel;
    HttpRequest request{ACT_GET_PLAYER_BASE_CODE, HttpRequest::Joins};
    request.fields = {{"playerId", ownPlayerId()}, {"hid", hid}, {"ante", ante}, {"play_model", playModel}};
    if (team)
        request.fields["team"] = int(*team);
    request.done = [args, before = std::move(before)](const json& result, UserData&) {
        enterJoinedRoom(result, Game::HallGame, args, before);
    };
    request.post();
}

void HttpRpcCode::rpcJoinPrivateRoom(long long roomId, Callback shortage)
{
    HttpRequest request{
        ACT_JOIN_PRIVATE_ROOM_CODE, HttpRequest::Joins, {{"playerId", ownPlayerId()}, {"roomId", roomId}}};
    request.done = [](const json& result, UserData&) { enterJoinedRoom(result, Game::HallGame); };
    request.shortage = std::move(shortage);
    request.post();
}

void HttpRpcCode::rpcJoinOpenRoom(const json& roomId, Callback shortage)
{
    HttpRequest request{ACT_JOIN_PRIVATE_ROOM_CODE,
                        HttpRequest::Joins,
                        {{"roomId", roomId}, {"playerId", ownPlayerId()}},
                        enterOpenRoom};
    request.shortage = std::move(shortage);
    request.post();
}

void HttpRpcCode::rpcFindMatch(Result callback, Answered none)
{
    const auto isFound = std::make_shared<bool>();
    HttpRequest request{ACT_GET_PLAYING_ROOM_INFO_CODE};
    request.shown = HttpRequest::Nothing;
    request.whenOver = [isFound, none = std::move(none)](long long code) {
        if (!*isFound && code != Http::kSessionEnded)
            notify(none, code);
    };
    request.done = [isFound, callback = std::move(callback)](const json& result, UserData&) {
        *isFound = hasRecord(result, "gameServer");
        if (*isFound)
            notify(callback, result);
    };
    request.post();
}

void HttpRpcCode::updateRoomFightInfo(long long entryId, const json& mid)
{
    Http::tell(ACT_UPDATE_FIGHT_INFO_CODE, {{"entryId", entryId}, {"mid", mid}});
}

// ---- Account

void HttpRpcCode::updatePlayerInfo(Callback callback, Answered whenOver)
{
    rpcReadPlayer(
        app->userData ? app->userData->gameId : 0, [callback = std::move(callback)](const json&) { notify(callback); },
        std::move(whenOver));
}

/// Reads the account again if it has taken in an order meanwhile, which the reply may lack. If it has taken in a later
/// reading, this one changes nothing any more.
void HttpRpcCode::rpcReadPlayer(int gameId, Result callback, Answered whenOver, HttpRequest::Shown shown)
{
    const int before = app->userData ? app->userData->orders : 0;
    const double askedAt = Stage::get().time();
    const auto isAskedAgain = std::make_shared<bool>();
    HttpRequest request{ACT_UPDATE_PLAYER_BASE_CODE, HttpRequest::Asks, {{"playerId", ownPlayerId()}}};
    request.whenOver = [isAskedAgain, whenOver](long long code) {
        if (!*isAskedAgain)
            notify(whenOver, code);
    };
    request.shown = shown;
    request.gameId = gameId;
    request.done = [=, callback = std::move(callback)](const json& result, UserData& account) {
        *isAskedAgain = account.orders != before;
        if (*isAskedAgain)
            return rpcReadPlayer(gameId, callback, whenOver, shown);
        json player = fieldOf(result, "player");
        if (askedAt < account.readAt)
            return notify(callback, player);
        if (player.is_object())
            player.erase("guide"); // the client may be further in the tutorial than the server knows
        account.updateInfo(fieldOf(result, "account"), isOfAccount(gameId) ? player : json());
        if (isOfAccount(gameId)) {
            account.updateParts(result);
            account.readAt = askedAt;
        }
        notify(callback, player);
    };
    request.post();
}

void HttpRpcCode::settleAccount(Callback callback)
{
    if (!app->userData->isInDoubt)
        return callback();
    const auto read = [callback = std::move(callback)](const json&) {
        if (std::exchange(app->userData->isInDoubt, false)) // otherwise another tap has been first
            callback();
    };
    rpcReadPlayer(app->userData->gameId, read, nullptr, HttpRequest::WaitingView);
}

void HttpRpcCode::rpcGetProfile(long long playerId, Result callback, Callback otherwise)
{
    HttpRequest request{
        ACT_GET_MYINFO_CODE, HttpRequest::Asks, {{"playerId", playerId}}, handOver(std::move(callback))};
    request.otherwise = std::move(otherwise);
    request.shown = HttpRequest::Failures;
    request.post();
}

void HttpRpcCode::rpcChangeLanguage(const std::string& language)
{
    HttpRequest request{ACT_LANGUAGE_SETTING, HttpRequest::Asks, {{"language", language}}};
    request.shown = HttpRequest::Refusals;
    request.post();
}

void HttpRpcCode::addPlayerLog(int optId)
{
    if (optId)
        Http::tell(ACT_GET_PLAYER_LOGS_CODE, {{"optId", optId}});
}

// ---- Rewards and purchases

void HttpRpcCode::rpcTakeLeaguePrize(Result callback, Callback otherwise)
{
    auto done = [callback = std::move(callback)](const json& result, UserData& account) {
        if (hasField(result, "diamonds"))
            account.setDiamonds(toInteger(result, "diamonds"));
        notify(callback, result);
    };
    HttpRequest{ACT_RANKING_DICE_CODE, HttpRequest::Orders, json::object(), done, std::move(otherwise)}.post();
}

void HttpRpcCode::rpcTakeFirstPurchaseGift(Result callback)
{
    auto done = [callback = std::move(callback)](const json& result, UserData& account) {
        account.updateParts(result);
        if (hasField(result, "player"))
            account.updateInfo(nullptr, result["player"]);
        if (hasField(result, "first_recharge"))
            account.setIsGetFirstRecharge(int(toInteger(result, "first_recharge")));
        notify(callback, result);
    };
    HttpRequest{ACT_GET_FIRST_RECHARGE_GIFT_CODE, HttpRequest::Orders, json::object(), done}.post();
}

void HttpRpcCode::rpcTakeMailAwards(long long mailId, Callback callback, Callback otherwise)
{
    HttpRequest request{ACT_MAIL_GET_AWARDS_CODE, HttpRequest::Orders, {{"mailId", mailId}}, updateParts(callback)};
    request.otherwise = std::move(otherwise);
    request.post();
}
