#pragma once

#include "app/utils/network/HttpRequest.h"

#include <functional>
#include <optional>
#include <string>

// ---- The numbers of the requests that several games send to the web server. Those of a single game are in its
// `model/Requests.h`.

// Account
constexpr int ACT_LOGIN_CODE = 1000;
constexpr int ACT_UPDATE_PLAYER_BASE_CODE = 1001;
constexpr int ACT_GET_MYINFO_CODE = 1016;
constexpr int ACT_LANGUAGE_SETTING = 1040;
constexpr int ACT_GUIDE_NEXT_CODE = 1042;
constexpr int ACT_GUIDE_GET_AWARDS_CODE = 1043;
constexpr int ACT_GET_PLAYER_LOGS_CODE = 1051;
constexpr int ACT_ERROR_COLLECT_CODE = 2000;

// Rooms
constexpr int ACT_GET_PLAYER_BASE_CODE = 1002;
constexpr int ACT_JOIN_PRIVATE_ROOM_CODE = 1006;
constexpr int ACT_GET_PLAYING_ROOM_INFO_CODE = 1046;
constexpr int ACT_UPDATE_FIGHT_INFO_CODE = 1052;

// Rankings, rewards and purchases
constexpr int ACT_LUDO_GET_LOGIN_REWARD = 1010; // reserved: the client does not send it
constexpr int ACT_GET_RANKING_CODE = 1011;
constexpr int ACT_RANKING_DICE_CODE = 1012;
constexpr int ACT_MAIL_GET_AWARDS_CODE = 1034;
constexpr int ACT_GET_FIRST_RECHARGE_GIFT_CODE = 1047;
constexpr int ACT_RECHARGE_CALLBACK_CODE = 1048;
constexpr int ACT_CORBAN_PAY_CODE = 1060;
constexpr int ACT_BIGPACKAGE_PAY_CODE = 2010;

// Reserved: nobody sends these.
constexpr int ACT_GET_AWARD_LEVEL_CODE = 1003;
constexpr int ACT_LUCKY_DICE_CODE = 1015;
constexpr int ACT_BALOOT_YOU_BEST_CODE = 1036;
constexpr int ACT_GET_ROOM_DATA_CODE = 1100;
constexpr int ACT_CREATE_ROOM_CODE = 1101;
constexpr int ACT_SEARCH_ROOM_CODE = 1102;
constexpr int ACT_GET_RECORDS_CODE = 1103;
constexpr int ACT_GET_MATCHES_INFO_CODE = 2100;
constexpr int ACT_ENROLL_MATCH_CODE = 2101;
constexpr int ACT_CANCEL_MATCH_CODE = 2102;
constexpr int ACT_PLAYER_MATCH_RESULT_CODE = 2103;

/// Requests that several games make. When a reply changes the player's balances, the account has them before the
/// callback is called. HttpRequest says when `otherwise`, `shortage` and `whenOver` are called. Callbacks may come
/// after their view has gone: wrap them in whileAlive().
class HttpRpcCode {
public:
    using json = nlohmann::json;
    using Result = HttpRequest::Result;
    using Callback = HttpRequest::Callback;
    using Answered = Http::Answered;

    // ---- Rooms and matches

    /// Joins a room of a hall game, Ludo or Baloot, or opens a private one. `team` is only for Ludo. `before` is called
    /// before the match opens.
    static void rpcJoinRoom(int hid, long long ante, int playModel, std::optional<bool> team,
                            Callback before = nullptr);
    static void rpcJoinPrivateRoom(long long roomId, Callback shortage = nullptr);
    /// Joins a room of a Game::OpenGame. `roomId` is the room's number, or its code as a text, which may begin with 0.
    static void rpcJoinOpenRoom(const json& roomId, Callback shortage = nullptr);

    /// Asks for the player's match that is still running, and calls back with a reply that names its server. Without
    /// such a match, `none` gets the code of the server's reply, or 0 without a usable one. Neither is called when the
    /// session has ended.
    static void rpcFindMatch(Result callback, Answered none = nullptr);
    /// Tells the server that the player has sent an invitation to a battle into a chat, as the host app's message
    /// `mid`.
    static void updateRoomFightInfo(long long entryId, const json& mid);

    // ---- Account

    /// Reads `app->userData` anew, except for the tutorial's step. Fails silently. Even at a friend's table of another
    /// game, this is the account in the game that the player has logged in to.
    static void updatePlayerInfo(Callback callback = nullptr, Answered whenOver = nullptr);
    /// Reads the player's record in a game, for `callback`. `app->userData` takes the record over if it is the account
    /// in this game, and otherwise only what all games share, such as the balances.
    static void rpcReadPlayer(int gameId, Result callback, Answered whenOver,
                              HttpRequest::Shown shown = HttpRequest::Nothing);
    /// Calls back at once; but after an order without an answer, only once the account has been read, while the player
    /// waits. So nobody pays again for what they have.
    static void settleAccount(Callback callback);
    static void rpcGetProfile(long long playerId, Result callback, Callback otherwise);
    static void rpcChangeLanguage(const std::string& language);
    /// Has the server note something that the player has done, by its number.
    static void addPlayerLog(int optId);

    // ---- Rewards and purchases

    static void rpcTakeLeaguePrize(Result callback, Callback otherwise = nullptr);
    static void rpcTakeFirstPurchaseGift(Result callback);
    static void rpcTakeMailAwards(long long mailId, Callback callback = nullptr, Callback otherwise = nullptr);
};
