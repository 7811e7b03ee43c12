#include "app/utils/network/HttpRpcCode.h"

#include "app/Game.h"
#include "app/Globals.h"
#include "app/MyApp.h"
#include "app/utils/common/Numbers.h"
#include "app/utils/config/ClientTexts.h"
#include "app/utils/models/BaseUser.h"
#include "app/utils/models/UserData.h"
#include "app/utils/network/Claims.h"
#include "app/utils/network/Http.h"
#include "app/utils/network/NetworkNotice.h"
#include "app/utils/network/RoomReply.h"
#include "app/utils/views/common/AlertView.h"
#include "engine/base/Errors.h"
#include "engine/io/Json.h"

#include <algorithm>
#include <memory>
#include <set>

using nlohmann::json;

namespace {

constexpr int kShortage = 600;
constexpr int kPassAndPlayRoom = 999999;

void toast(const std::string& text)
{
    if (!text.empty())
        AlertView::show({"", text}, AlertView::Toast);
}

long long ownPlayerId()
{
    return app->userData ? app->userData->playerId : 0;
}

// While one of these is under way, a second tap asks nothing. The player can be in one room; what he buys or claims, he
// gets once for each answer.
const std::set<int> kJoins{
    ACT_GET_PLAYER_BASE_CODE, ACT_JOIN_PRIVATE_ROOM_CODE, ACT_CREATE_TEAM_UP_CODE, ACT_JOIN_TEAM_UP_CODE,
    ADD_TO_ROOM_CODE,         ACT_YAHTZEE_CHALLENGE_CODE, ACT_YAHTZEE_PVE_CODE,    ACT_YAHTZEE_ACCEPT_CHALLENGE_CODE};
const std::set<int> kOrders{ACT_GET_AWARD_ONLLINE_CODE,
                            ACT_RANKING_DICE_CODE,
                            ACT_LUDO_SHOPPING_PAY_DATA,
                            ACT_GET_FIRST_RECHARGE_GIFT_CODE,
                            ACT_RECHARGE_CALLBACK_CODE,
                            ACT_CORBAN_PAY_CODE,
                            ACT_BIGPACKAGE_PAY_CODE,
                            ACT_GUIDE_GET_AWARDS_CODE,
                            ACT_BALOOT_MATCH_SIGN_UP_CODE,
                            ACT_YAHTZEE_SHOP_BUY_CODE,
                            ACT_YAHTZEE_GUAGUAKA_GET_AWARDS_CODE,
                            ACT_YAHTZEE_GUAGUAKA_RECEIVE_AWARDS_CODE,
                            ACT_YAHTZEE_PVE_CHENGJIU_GET_AWARDS_CODE,
                            ACT_YAHTZEE_MAIL_GET_AWARDS_CODE,
                            ACT_YAHTZEE_PVE_CLEANCOST_CODE};

/// One request and what its reply sets off.
struct Request {
    int protocolNo;
    json fields = json::object();
    /// The account gets what the reply says of it before the caller hears anything.
    std::function<void(const json& result, UserData& account)> done = nullptr;
    HttpRpcCode::Callback failed = nullptr;
    /// Takes the place of the message.
    HttpRpcCode::Callback shortage = nullptr;
    /// However it ended, also when nothing was asked because the same is under way.
    HttpRpcCode::Callback whenOver = nullptr;
    Http::Answered answered = nullptr;
    bool showLoading = true;
    /// The player has tapped for it, though no view says that he waits.
    bool isAwaited = false;
    bool showRefusal = true;

    /// What follows when it ends without success, whatever the reason.
    void otherwise(HttpRpcCode::Callback failed);
    /// The same is under way.
    bool isLocked() const;
    void post() const;
    void handle(const json& result) const;

private:
    bool joins() const { return kJoins.count(protocolNo) > 0; }
    bool orders() const { return kOrders.count(protocolNo) > 0; }
    bool locksOut(const Request& other) const;
    Http::Failure failure() const;
    Http::Answered whenAnswered() const;
};

void Request::otherwise(HttpRpcCode::Callback failed)
{
    const auto hasSucceeded = std::make_shared<bool>(false);
    done = [hasSucceeded, done = std::move(done)](const json& result, UserData& account) {
        *hasSucceeded = true;
        done(result, account);
    };
    whenOver = [hasSucceeded, failed = std::move(failed)] {
        if (!*hasSucceeded)
            notify(failed);
    };
}

/// Each is held by its transfer alone, and goes with it when the stage ends before an answer has come.
std::set<std::weak_ptr<const Request>, std::owner_less<>> requestsUnderWay;

bool Request::locksOut(const Request& other) const
{
    return joins() ? other.joins() : orders() && protocolNo == other.protocolNo && fields == other.fields;
}

bool Request::isLocked() const
{
    return std::any_of(requestsUnderWay.begin(), requestsUnderWay.end(), [this](const auto& each) {
        const std::shared_ptr<const Request> other = each.lock();
        return other && other->locksOut(*this);
    });
}

Http::Failure Request::failure() const
{
    if (!isAwaited)
        return nullptr;
    return [](bool unreachable) {
        if (unreachable)
            NetworkNotice::sayUnreachable();
    };
}

/// An order whose answer is lost may have been carried out.
Http::Answered Request::whenAnswered() const
{
    if (answered || !orders())
        return answered;
    return [](long long code) {
        if (code == 0)
            Claims::readAccount();
    };
}

void Request::post() const
{
    if (isLocked())
        return notify(whenOver);
    auto request = std::make_shared<const Request>(*this);
    requestsUnderWay.insert(request);
    Http::post(
        protocolNo, fields,
        [request](const json& reply) {
            requestsUnderWay.erase(request); // what the answer sets off may ask again
            request->handle(fieldOf(reply, "responseData"));
        },
        failure(), showLoading,
        [request] {
            requestsUnderWay.erase(request);
            notify(request->whenOver);
        },
        whenAnswered(), showRefusal);
}

void Request::handle(const json& result) const
{
    if (!result.is_object() || !app->userData)
        return;
    const long long code = toInteger(result, "code");
    if (code == HttpRpcCode::kSuccess) {
        if (done)
            done(result, *app->userData);
    } else if (code == kShortage && shortage) {
        shortage();
    } else if (showRefusal) {
        toast(toText(result, "msg"));
        notify(failed);
    }
}

/// Some offers answer with 0 where nothing has changed.
json withoutNoughts(json result)
{
    for (const char* balance : {"gold", "diamonds"})
        if (toInteger(result, balance) <= 0)
            result.erase(balance);
    return result;
}

auto handOver(HttpRpcCode::Result callback)
{
    return [callback = std::move(callback)](const json& result, UserData&) { notify(callback, result); };
}

auto updateParts(HttpRpcCode::Callback callback)
{
    return [callback = std::move(callback)](const json& result, UserData& account) {
        account.updateParts(result);
        notify(callback);
    };
}

// ---- Rooms

/// A match of an open game.
void enterMatch(const json& result, UserData& account)
{
    if (hasField(result, "gold"))
        account.setGold(toInteger(result, "gold"));
    gotoGameScene(result);
}

/// Some answers name no room.
void enterMatchOrHall(const json& result, UserData& account)
{
    if (hasField(result, "gameServer") && hasField(result, "room"))
        enterMatch(result, account);
    else
        app->enterHall();
}

auto enterTeam(HttpRpcCode::TeamUp callback)
{
    return [callback = std::move(callback)](const json& result, UserData&) {
        const json& server = fieldOf(result, "gameServer");
        // The team's hall has the number of its game.
        if (server.is_null() || !createPlayerObj(int(toInteger(result, "hid"))))
            return;
        GameEntryArgs args;
        args.etype = "ludo";
        args.teamId = toInteger(result, "teamId");
        args.url = toText(server, "url");
        args.port = int(toInteger(server, "port"));
        notify(callback, args);
    };
}

} // namespace

// ---- Into a room

bool HttpRpcCode::isJoining()
{
    return Request{ACT_JOIN_PRIVATE_ROOM_CODE}.isLocked(); // as any other that joins
}

void HttpRpcCode::rpcJoinRoom(int hid, long long ante, int playModel, std::optional<bool> team, Callback before)
{
    GameEntryArgs args;
    args.team = team.value_or(false);
    args.ante = ante;
    args.playModel = playModel;
    Request request{ACT_GET_PLAYER_BASE_CODE};
    request.fields = {{"playerId", ownPlayerId()}, {"hid", hid}, {"ante", ante}, {"play_model", playModel}};
    if (team)
        request.fields["team"] = int(*team);
    request.done = [args, before = std::move(before)](const json& result, UserData&) {
        enterNamedRoom(result, Game::HallGame, args, before);
    };
    request.post();
}

void HttpRpcCode::rpcJoinPrivateRoom(long long roomId, Callback failed, Callback shortage)
{
    auto done = [](const json& result, UserData&) { enterNamedRoom(result, Game::HallGame); };
    Request{ACT_JOIN_PRIVATE_ROOM_CODE,
            {{"playerId", ownPlayerId()}, {"roomId", roomId}},
            done,
            std::move(failed),
            std::move(shortage)}
        .post();
}

void HttpRpcCode::rpcCreateTeamUpRoom(int hid, long long ante, int playModel, TeamUp callback)
{
    Request{ACT_CREATE_TEAM_UP_CODE,
            {{"playerId", ownPlayerId()}, {"hid", hid}, {"ante", ante}, {"play_model", playModel}},
            enterTeam(std::move(callback))}
        .post();
}

void HttpRpcCode::rpcJoinTeamUpRoom(long long teamId, TeamUp callback, Callback failed, Callback shortage)
{
    Request{ACT_JOIN_TEAM_UP_CODE,
            {{"playerId", ownPlayerId()}, {"teamId", teamId}},
            enterTeam(std::move(callback)),
            std::move(failed),
            std::move(shortage)}
        .post();
}

void HttpRpcCode::rpcSpyJoinRoom(int hid, long long ante)
{
    Request{ACT_GET_PLAYER_BASE_CODE, {{"playerId", ownPlayerId()}, {"hid", hid}, {"ante", ante}}, enterMatch}.post();
}

void HttpRpcCode::rpcSpyQuickJoinRoom()
{
    Request{ADD_TO_ROOM_CODE, {{"language", LANGUAGE}, {"playerId", ownPlayerId()}}, enterMatch}.post();
}

void HttpRpcCode::yahtzeeFriendsPlay(long long playerId, long long ante, Callback failed)
{
    constexpr int kFriendsHall = 11;
    Request request{ACT_GET_PLAYER_BASE_CODE,
                    {{"playerId", playerId}, {"hid", kFriendsHall}, {"ante", ante}, {"play_model", 1}},
                    enterMatch};
    request.otherwise(std::move(failed));
    request.post();
}

void HttpRpcCode::rpcYahtzeeJoinRoom(const json& roomId, long long playerId, Callback shortage)
{
    Request{ACT_JOIN_PRIVATE_ROOM_CODE,
            {{"roomId", roomId}, {"playerId", playerId}},
            enterMatch,
            nullptr,
            std::move(shortage)}
        .post();
}

void HttpRpcCode::rpcJoinOfflineRoom(const GameEntryArgs& args)
{
    constexpr int kPassAndPlayType = 5;
    if (BaseUser* model = createPlayerObj(GAME_LUDO_ID_OFFLINE)) {
        model->room_id = kPassAndPlayRoom;
        model->setRoomType(kPassAndPlayType);
        app->enterMatch(GAME_LUDO_ID_OFFLINE, args);
    }
}

void HttpRpcCode::rpcCancelMatching()
{
    Http::tell(ACT_CANCEL_MATCHING_CODE);
}

void HttpRpcCode::onSearchRequestHandle(Playing callback, Answered none)
{
    Request request{ACT_GET_PLAYING_ROOM_INFO_CODE};
    request.showLoading = request.showRefusal = false;
    const auto isElsewhere = [before = std::weak_ptr(app->gameUser)] { return before.lock() != app->gameUser; };
    request.answered = [isElsewhere, none = std::move(none)](long long code) {
        if (none && !isElsewhere() && code != Http::kSessionEnded)
            none(code);
    };
    request.done = [isElsewhere, callback = std::move(callback)](const json& result, UserData&) {
        constexpr int kUnknownHall = 20;
        if (isElsewhere())
            return; // he has entered another room since
        const json& server = fieldOf(result, "gameServer");
        const json& room = fieldOf(result, "room");
        const long long gameId = toInteger(hasField(room, "game_id") ? room : server, "game_id");
        if (gameId && gameId != Game::current().id)
            return; // he has a seat in another game, which is none of this one's business
        BaseUser* model = server.is_null() ? nullptr : createPlayerObj(Game::current().id);
        if (!model)
            return;
        const int hid = hasField(room, "hid") ? int(toInteger(room, "hid")) : kUnknownHall;
        model->setRoomInfo(room);
        model->setRoomType(hid);
        model->setReconnection(true);
        notify(callback, toText(server, "url"), int(toInteger(server, "port")), hid);
    };
    request.post();
}

void HttpRpcCode::updateRoomFightInfo(long long entryId, const json& mid)
{
    Http::tell(ACT_UPDATE_FIGHT_INFO_CODE, {{"entryId", entryId}, {"mid", mid}});
}

void HttpRpcCode::onBalotePersonHandle()
{
    Request request{ACT_BALOOT_PERSON_CODE};
    request.showLoading = false;
    request.done = [](const json& result, UserData& account) {
        if (const json& counts = fieldOf(result, "hallPlayerNum"); counts.is_structured())
            account.setHallPlayerNum(counts, true);
    };
    request.post();
}

// ---- Account

void HttpRpcCode::updatePlayerInfo(Callback callback, Answered answered)
{
    Request request{ACT_UPDATE_PLAYER_BASE_CODE, {{"playerId", ownPlayerId()}}};
    request.answered = std::move(answered);
    request.showLoading = request.showRefusal = false;
    request.done = [callback = std::move(callback)](const json& result, UserData& account) {
        json player = fieldOf(result, "player");
        if (player.is_object())
            player.erase("guide"); // the client is ahead of the server
        account.updateInfo(fieldOf(result, "account"), player);
        account.updateParts(result);
        notify(callback);
    };
    request.post();
}

void HttpRpcCode::rpcLudoGetPlayerInfo(long long playerId, Result callback, Callback failed)
{
    Request request{ACT_GET_MYINFO_CODE, {{"playerId", playerId}}, handOver(std::move(callback))};
    request.otherwise(std::move(failed));
    request.showLoading = false;
    request.isAwaited = true;
    request.post();
}

void HttpRpcCode::rpcLudoChangeLanguage(const std::string& language, Result callback)
{
    Request request{ACT_LUDO_LANGUAGE_SETTING, {{"language", language}}, handOver(std::move(callback))};
    request.showLoading = false; // the client speaks it already
    request.post();
}

void HttpRpcCode::rpcLudoGuideGetAwards()
{
    Request request{ACT_GUIDE_GET_AWARDS_CODE};
    request.showLoading = false;
    request.post();
}

void HttpRpcCode::addPlayerLog(int optId)
{
    Http::tell(ACT_GET_PLAYER_LOGS_CODE, {{"optId", optId}});
}

// ---- Rewards and purchases

void HttpRpcCode::rpcLudoGetOnlineAward(Result callback)
{
    auto done = [callback = std::move(callback)](const json& result, UserData& account) {
        account.setGold(toInteger(result, "gold"));
        account.online_gift_time = toInteger(result, "online_gift_time");
        notify(callback, result);
    };
    Request request{ACT_GET_AWARD_ONLLINE_CODE, json::object(), done};
    request.showLoading = false;
    request.isAwaited = true;
    request.post();
}

void HttpRpcCode::rpcLudoGetRankingDiamonds(Result callback)
{
    auto done = [callback = std::move(callback)](const json& result, UserData& account) {
        if (hasField(result, "diamonds"))
            account.setDiamonds(toInteger(result, "diamonds"));
        notify(callback, result);
    };
    Request{ACT_RANKING_DICE_CODE, json::object(), done}.post();
}

void HttpRpcCode::rpcLudoShoppingPay(const std::string& shopType, const std::string& itemId, Result callback,
                                     bool noUpdate)
{
    auto done = [callback = std::move(callback), noUpdate](const json& result, UserData& account) {
        toast(clientTexts.get("PURCHASE_SUCCESS"));
        if (!noUpdate)
            account.updateParts(result);
        notify(callback, result);
    };
    Request{ACT_LUDO_SHOPPING_PAY_DATA, {{"shopType", shopType}, {"itemId", itemId}}, done}.post();
}

void HttpRpcCode::rcpGetFristRechargeAward(Result callback)
{
    auto done = [callback = std::move(callback)](const json& result, UserData& account) {
        account.updateParts(result);
        if (hasField(result, "player"))
            account.updateInfo(nullptr, result["player"]);
        if (hasField(result, "first_recharge"))
            account.setIsGetFirstRecharge(int(toInteger(result, "first_recharge")));
        notify(callback, result);
    };
    Request{ACT_GET_FIRST_RECHARGE_GIFT_CODE, json::object(), done}.post();
}

void HttpRpcCode::rcpRechargeCallback(Answered answered, bool showRefusal)
{
    Request request{ACT_RECHARGE_CALLBACK_CODE};
    request.showRefusal = showRefusal;
    request.answered = std::move(answered);
    request.showLoading = false;
    request.done = [](const json& result, UserData& account) {
        account.updateParts(result);
        account.setIsGetFirstRecharge(int(toInteger(result, "first_recharge")));
    };
    request.post();
}

void HttpRpcCode::onCorbanPayHandle(Result callback, Answered answered, bool showRefusal)
{
    Request request{ACT_CORBAN_PAY_CODE};
    request.showRefusal = showRefusal;
    request.answered = std::move(answered);
    request.showLoading = false;
    request.done = [callback = std::move(callback)](const json& result, UserData& account) {
        account.updateParts(withoutNoughts(result));
        if (const json& taken = fieldOf(result, "zsj_gift"); taken.is_number())
            account.setIsGetCorbanGift(int(toInteger(taken)));
        notify(callback, result);
    };
    request.post();
}

void HttpRpcCode::onBigPackagePayHandle(Result callback, Answered answered, bool showRefusal)
{
    Request request{ACT_BIGPACKAGE_PAY_CODE};
    request.showRefusal = showRefusal;
    request.answered = std::move(answered);
    request.showLoading = false;
    request.done = [callback = std::move(callback)](const json& result, UserData& account) {
        account.updateParts(withoutNoughts(result));
        account.setIsBigGift(1);
        notify(callback, result);
    };
    request.post();
}

bool HttpRpcCode::isCrediting(int request)
{
    return Request{request}.isLocked();
}

void HttpRpcCode::rcpGetMailAwards(long long mailId, Result callback, Callback failed)
{
    auto done = [callback = std::move(callback)](const json& result, UserData& account) {
        account.updateParts(result);
        toast(Game::current().text(Game::current().lobby.mail.claimed));
        notify(callback, result);
    };
    Request request{ACT_YAHTZEE_MAIL_GET_AWARDS_CODE, {{"mailId", mailId}}, done};
    request.otherwise(std::move(failed));
    request.post();
}

// ---- The dice game

void HttpRpcCode::rpcSetPet(int petId, Callback callback)
{
    auto done = [petId, callback = std::move(callback)](const json&, UserData& account) {
        account.petId = petId;
        notify(callback);
    };
    Request{ACT_YAHTZEE_SET_CURRENT_PET_CODE, {{"petId", petId}}, done}.post();
}

void HttpRpcCode::rpcSetSkin(int skinId, Callback callback)
{
    auto done = [skinId, callback = std::move(callback)](const json&, UserData& account) {
        account.skinId = skinId;
        notify(callback);
    };
    Request{ACT_YAHTZEE_SET_CURRENT_SKIN_CODE, {{"skinId", skinId}}, done}.post();
}

void HttpRpcCode::rpcBuyItem(int itemId, bool forDiamonds, std::optional<int> count, Callback callback)
{
    json fields{{"itemId", itemId}, {"buyType", int(forDiamonds)}};
    if (count)
        fields["itemNum"] = *count;
    Request{ACT_YAHTZEE_SHOP_BUY_CODE, fields, updateParts(std::move(callback))}.post();
}

void HttpRpcCode::rpcScratchCard(int itemId, Result callback)
{
    Request{ACT_YAHTZEE_GUAGUAKA_GET_AWARDS_CODE, {{"itemId", itemId}}, handOver(std::move(callback))}.post();
}

void HttpRpcCode::rpcTakeScratched(int itemId, Callback callback, Callback whenOver)
{
    Request request{ACT_YAHTZEE_GUAGUAKA_RECEIVE_AWARDS_CODE};
    request.done = [itemId, callback = std::move(callback)](const json& result, UserData& account) {
        account.reduceItem(itemId);
        account.updateParts(result);
        notify(callback);
    };
    request.fields = {{"itemId", itemId}};
    request.whenOver = std::move(whenOver);
    request.showLoading = false;
    request.isAwaited = true;
    request.post();
}

void HttpRpcCode::rpcLookAtItems()
{
    Http::tell(ACT_REMOVE_NEW_ITEM_SIGN_CODE);
    app->userData->setNewItemSign(0);
}

void HttpRpcCode::rpcGetChallenges(Result callback)
{
    Request{ACT_YAHTZEE_CHALLENGE_DATA_CODE, json::object(), handOver(std::move(callback))}.post();
}

void HttpRpcCode::rpcChallenge(long long opponentId)
{
    Request{ACT_YAHTZEE_CHALLENGE_CODE, {{"opponentId", opponentId}}, enterMatchOrHall}.post();
}

void HttpRpcCode::rpcAcceptChallenge(long long challenge)
{
    Request{ACT_YAHTZEE_ACCEPT_CHALLENGE_CODE, {{"cid", challenge}}, enterMatch}.post();
}

void HttpRpcCode::rpcRefuseChallenge(long long challenge, Result callback)
{
    Request{ACT_YAHTZEE_REFUSE_CHALLENGE_CODE, {{"cid", challenge}}, handOver(std::move(callback))}.post();
}

void HttpRpcCode::rpcGetChallengeRecords(Result callback, Callback failed)
{
    Request{ACT_YAHTZEE_CHALLENGE_RECORD_CODE, json::object(), handOver(std::move(callback)), std::move(failed)}.post();
}

void HttpRpcCode::rpcPlayStage(int pveId, int rid, int petId)
{
    Request{ACT_YAHTZEE_PVE_CODE, {{"pveId", pveId}, {"rid", rid}, {"petId", petId}}, enterMatchOrHall}.post();
}

void HttpRpcCode::rpcUnlockStage(int pveId, Callback callback)
{
    Request{ACT_YAHTZEE_PVE_CLEANCOST_CODE, {{"pveId", pveId}}, updateParts(std::move(callback))}.post();
}

void HttpRpcCode::rpcGetRoad(Result callback)
{
    Request{ACT_YAHTZEE_PVE_CHENGJIU_CODE, json::object(), handOver(std::move(callback))}.post();
}

void HttpRpcCode::rpcTakeAchievement(int score, Callback callback)
{
    Request request{ACT_YAHTZEE_PVE_CHENGJIU_GET_AWARDS_CODE, {{"awardId", score}}, updateParts(callback)};
    // The answer to a claim may have been lost, and further ones are refused. The account says whether he has it.
    request.otherwise([score, callback = std::move(callback)] {
        updatePlayerInfo([score, callback] {
            const std::vector<int>& taken = app->userData->achievement_award;
            if (std::find(taken.begin(), taken.end(), score) != taken.end())
                notify(callback);
        });
    });
    request.post();
}

// ---- Baloot tournaments

void HttpRpcCode::rpcBalootMatchSignUp(Callback callback)
{
    Request{ACT_BALOOT_MATCH_SIGN_UP_CODE, json::object(), updateParts(std::move(callback))}.post();
}

void HttpRpcCode::getBalootMatchRanking(long long matchId, std::function<void(const json&, const json&)> callback,
                                        Callback whenOver)
{
    auto done = [callback = std::move(callback)](const json& result, UserData&) {
        notify(callback, fieldOf(result, "ranking"), fieldOf(result, "lastRanking"));
    };
    Request request{ACT_BALOOT_MATCH_RANKING_CODE, {{"matchId", matchId}}, done};
    request.whenOver = std::move(whenOver);
    request.showLoading = false;
    request.post();
}
