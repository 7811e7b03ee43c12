#pragma once

#include "app/GameEntryArgs.h"

#include <functional>
#include <nlohmann/json_fwd.hpp>
#include <optional>
#include <string>

// ---- The requests of the HTTP protocol by their numbers. Beside each: its fields, where it has any.

// Account
constexpr int ACT_LOGIN_CODE = 1000;              // see LoginScene and LoginSceneWin
constexpr int ACT_UPDATE_PLAYER_BASE_CODE = 1001; // playerId
constexpr int ACT_GET_MYINFO_CODE = 1016;         // playerId
constexpr int ACT_LUDO_LANGUAGE_SETTING = 1040;   // language
constexpr int ACT_GUIDE_NEXT_CODE = 1042;         // step; stageId in Ludo and Baloot
constexpr int ACT_GUIDE_GET_AWARDS_CODE = 1043;
constexpr int ACT_GET_PLAYER_LOGS_CODE = 1051; // optId
constexpr int ACT_ERROR_COLLECT_CODE = 2000;   // msg

// Rooms: the reply names a `gameServer` and a `room`
constexpr int ACT_GET_PLAYER_BASE_CODE = 1002;   // playerId, hid, ante; play_model and team where they apply
constexpr int ACT_JOIN_PRIVATE_ROOM_CODE = 1006; // playerId, roomId
constexpr int ACT_CREATE_TEAM_UP_CODE = 1007;    // playerId, hid, ante, play_model
constexpr int ACT_JOIN_TEAM_UP_CODE = 1008;      // playerId, teamId
constexpr int ACT_CANCEL_MATCHING_CODE = 1045;
constexpr int ACT_GET_PLAYING_ROOM_INFO_CODE = 1046;
constexpr int ACT_UPDATE_FIGHT_INFO_CODE = 1052; // entryId, mid
constexpr int ACT_BALOOT_PERSON_CODE = 1053;
constexpr int ADD_TO_ROOM_CODE = 1061; // language, playerId

// Rankings, rewards and purchases
constexpr int ACT_GET_AWARD_ONLLINE_CODE = 1004;
constexpr int ACT_LUDO_GET_LOGIN_REWARD = 1010;
constexpr int ACT_GET_RANKING_CODE = 1011; // type: 0 league, with rankingIndex; 1 gold
constexpr int ACT_RANKING_DICE_CODE = 1012;
constexpr int ACT_LUDO_SHOPPING_PAY_DATA = 1018; // shopType, itemId
constexpr int ACT_GET_FIRST_RECHARGE_GIFT_CODE = 1047;
constexpr int ACT_RECHARGE_CALLBACK_CODE = 1048;
constexpr int ACT_CORBAN_PAY_CODE = 1060;
constexpr int ACT_BIGPACKAGE_PAY_CODE = 2010;

// Baloot tournaments
constexpr int ACT_BALOOT_MATCH_SIGN_UP_CODE = 1035;
constexpr int ACT_BALOOT_MATCH_RANKING_CODE = 1050; // matchId

// Dice game
constexpr int ACT_YAHTZEE_CHALLENGE_CODE = 1020;        // opponentId
constexpr int ACT_YAHTZEE_ACCEPT_CHALLENGE_CODE = 1021; // cid
constexpr int ACT_YAHTZEE_PVE_CODE = 1022;              // pveId, rid, petId
constexpr int ACT_YAHTZEE_CHALLENGE_DATA_CODE = 1023;
constexpr int ACT_YAHTZEE_REFUSE_CHALLENGE_CODE = 1024;        // cid
constexpr int ACT_YAHTZEE_SET_CURRENT_PET_CODE = 1025;         // petId
constexpr int ACT_YAHTZEE_SET_CURRENT_SKIN_CODE = 1026;        // skinId
constexpr int ACT_YAHTZEE_CHALLENGE_PLAYBACK_CODE = 1027;      // cid
constexpr int ACT_YAHTZEE_SHOP_BUY_CODE = 1028;                // itemId, buyType; itemNum for scratch cards
constexpr int ACT_YAHTZEE_GUAGUAKA_GET_AWARDS_CODE = 1029;     // itemId
constexpr int ACT_YAHTZEE_GUAGUAKA_RECEIVE_AWARDS_CODE = 1030; // itemId
constexpr int ACT_YAHTZEE_CHALLENGE_RECORD_CODE = 1031;
constexpr int ACT_YAHTZEE_PVE_CHENGJIU_CODE = 1032;
constexpr int ACT_YAHTZEE_PVE_CHENGJIU_GET_AWARDS_CODE = 1033; // awardId
constexpr int ACT_YAHTZEE_MAIL_GET_AWARDS_CODE = 1034;         // mailId; mails of all games
constexpr int ACT_YAHTZEE_PVE_CLEANCOST_CODE = 1041;           // pveId
constexpr int ACT_REMOVE_NEW_ITEM_SIGN_CODE = 1044;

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

/// Requests that several views make. Each takes over what its reply says of the account, and then calls back. When the
/// server refuses, the player reads why and nobody is called back, except where a parameter says so. Callbacks may come
/// after their view has gone: wrap them in whileAlive().
class HttpRpcCode {
public:
    using json = nlohmann::json;
    /// Gets the reply's `responseData`.
    using Result = std::function<void(const json& result)>;
    using Callback = std::function<void()>;
    /// See Http. It does not come when the same is under way already.
    using Answered = std::function<void(long long code)>;
    static constexpr int kSuccess = 200;

    // ---- Into a room. `shortage`: the player cannot afford it, and has not been told.

    /// One of these is under way.
    static bool isJoining();
    /// Hall games: Ludo and Baloot. Baloot knows no `team`. `before` runs before the match opens.
    static void rpcJoinRoom(int hid, long long ante, int playModel, std::optional<bool> team,
                            Callback before = nullptr);
    static void rpcJoinPrivateRoom(long long roomId, Callback failed = nullptr, Callback shortage = nullptr);
    /// The caller opens the team's room with what it gets.
    using TeamUp = std::function<void(const GameEntryArgs&)>;
    static void rpcCreateTeamUpRoom(int hid, long long ante, int playModel, TeamUp callback);
    static void rpcJoinTeamUpRoom(long long teamId, TeamUp callback, Callback failed = nullptr,
                                  Callback shortage = nullptr);
    static void rpcSpyJoinRoom(int hid, long long ante);
    static void rpcSpyQuickJoinRoom();
    /// `failed` also when no answer has come.
    static void yahtzeeFriendsPlay(long long playerId, long long ante, Callback failed = nullptr);
    /// Open games. Takes the room's number, or its code as a text: it may begin with a 0.
    static void rpcYahtzeeJoinRoom(const json& roomId, long long playerId, Callback shortage = nullptr);
    /// Pass-and-play needs no server.
    static void rpcJoinOfflineRoom(const GameEntryArgs& args);

    static void rpcCancelMatching();
    /// Makes the room of the match that is still under way. Without one `none` hears what the server has answered: 0
    /// when no answer came.
    using Playing = std::function<void(const std::string& url, int port, int hid)>;
    static void onSearchRequestHandle(Playing callback, Answered none = nullptr);
    /// An invitation to a battle has been sent into a chat, as the host's message `mid`.
    static void updateRoomFightInfo(long long entryId, const json& mid);
    /// How many play in each of Baloot's halls.
    static void onBalotePersonHandle();

    // ---- Account

    /// Reads the account anew, but for the tutorial's step. Fails silently.
    static void updatePlayerInfo(Callback callback = nullptr, Answered answered = nullptr);
    /// `failed` also when no answer has come.
    static void rpcLudoGetPlayerInfo(long long playerId, Result callback, Callback failed);
    static void rpcLudoChangeLanguage(const std::string& language, Result callback = nullptr);
    static void rpcLudoGuideGetAwards();
    /// Notes that the player has done something.
    static void addPlayerLog(int optId);

    // ---- Rewards and purchases

    static void rpcLudoGetOnlineAward(Result callback);
    static void rpcLudoGetRankingDiamonds(Result callback);
    /// `noUpdate` leaves the account alone.
    static void rpcLudoShoppingPay(const std::string& shopType, const std::string& itemId, Result callback = nullptr,
                                   bool noUpdate = false);
    static void rcpGetFristRechargeAward(Result callback);
    /// These credit what was paid through the host. Claims sees to it that they arrive.
    static void rcpRechargeCallback(Answered answered = nullptr, bool showRefusal = true);
    static void onCorbanPayHandle(Result callback = nullptr, Answered answered = nullptr);
    static void onBigPackagePayHandle(Result callback = nullptr, Answered answered = nullptr);
    static void rcpGetMailAwards(long long mailId, Result callback = nullptr, Callback failed = nullptr);

    // ---- The dice game. A challenge, the answer to one, and a stage of the campaign lead into a match.

    static void rpcSetPet(int petId, Callback callback);
    static void rpcSetSkin(int skinId, Callback callback);
    /// `count` is for scratch cards alone.
    static void rpcBuyItem(int itemId, bool forDiamonds, std::optional<int> count, Callback callback);
    /// Has the server draw what lies under a scratch card, and takes the prize once the player has found it.
    /// `whenOver` follows in any case.
    static void rpcScratchCard(int itemId, Result callback);
    static void rpcTakeScratched(int itemId, Callback callback, Callback whenOver);
    /// The player has seen what is new in his backpack.
    static void rpcLookAtItems();
    /// Whom the player can challenge, and who has challenged him.
    static void rpcGetChallenges(Result callback);
    static void rpcChallenge(long long opponentId);
    static void rpcAcceptChallenge(long long challenge);
    static void rpcRefuseChallenge(long long challenge, Result callback);
    /// How the challenges have ended. The player has read why it failed.
    static void rpcGetChallengeRecords(Result callback, Callback failed);
    static void rpcPlayStage(int pveId, int rid, int petId);
    /// Pays for not having to wait.
    static void rpcUnlockStage(int pveId, Callback callback);
    /// How far the player's friends have come in this season; and a prize that he has reached, by its points.
    static void rpcGetRoad(Result callback);
    static void rpcTakeAchievement(int score, Callback callback);

    // ---- Baloot tournaments

    static void rpcBalootMatchSignUp(Callback callback = nullptr);
    static void getBalootMatchRanking(long long matchId,
                                      std::function<void(const json& ranking, const json& lastRanking)> callback,
                                      Callback whenOver = nullptr);
};
