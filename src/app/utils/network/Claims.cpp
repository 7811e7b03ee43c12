#include "app/utils/network/Claims.h"

#include "app/MyApp.h"
#include "app/Platform.h"
#include "app/utils/common/JsonValues.h"
#include "app/utils/event/GameEvent.h"
#include "app/utils/models/UserData.h"
#include "app/utils/network/Http.h"
#include "engine/base/Errors.h"
#include "engine/io/Json.h"
#include "engine/io/Preferences.h"
#include "engine/scene/Stage.h"

#include <algorithm>
#include <map>
#include <optional>
#include <set>

using nlohmann::json;

namespace {

struct Claim {
    int request = 0;
    int product = 0;
    int gameId = 0; // the game whose hall offered the pack, or whose lesson has earned the prize
    int asked = 0;  // how often it was claimed since the last answer

    std::vector<int> fields() const { return {request, product, asked, gameId}; }
    bool operator==(const Claim& other) const { return fields() == other.fields(); }
};

// ---- What the device keeps

/// Reads a claim that the device has kept. Earlier versions kept no game. The first ones kept only the request: its
/// pack is taken to be the one on offer.
Claim claimOf(const json& noted)
{
    if (noted.is_number())
        return {int(toInteger(noted)), app->userData->gift_id, 0, 1};
    return {int(toInteger(noted, 0)), int(toInteger(noted, 1)), int(toInteger(noted, 3)), int(toInteger(noted, 2))};
}

std::vector<Claim> claimsOf(long long playerId)
{
    std::vector<Claim> claims;
    for (const json& noted : toList(decodedJson(Preferences::text("paid_" + std::to_string(playerId)))))
        claims.push_back(claimOf(noted));
    return claims;
}

void note(long long playerId, const std::vector<Claim>& claims)
{
    json noted = json::array();
    for (const Claim& claim : claims)
        noted.push_back(claim.fields());
    Preferences::setText("paid_" + std::to_string(playerId), Json::encode(noted));
    Preferences::save(); // at once, since the client may be ended at any moment
    GameEvent::dispatchEvent(GameEvent::GAME_BIG_GIFT_STATE);
}

/// Replaces a claim, or removes it when `into` is empty. False when the claim has changed meanwhile.
bool change(long long playerId, const Claim& claim, const std::optional<Claim>& into)
{
    std::vector<Claim> claims = claimsOf(playerId);
    const auto found = std::find(claims.begin(), claims.end(), claim);
    if (found == claims.end())
        return false;
    if (into)
        *found = *into;
    else
        claims.erase(found);
    note(playerId, claims);
    return true;
}

/// The orders that the host app has not answered, except for packs. Key: the player id; value: the orders' numbers.
std::map<long long, std::set<int>> openOrders;

void noteOrders(long long playerId)
{
    Preferences::setNumber("ordered_" + std::to_string(playerId), int64_t(openOrders[playerId].size()));
    Preferences::save();
}

/// Adds a claim for the orders without an answer, since a host app may take the money and never say so.
void claimOrders(long long playerId)
{
    std::vector<Claim> claims = claimsOf(playerId);
    const bool hasOrdered = Preferences::number("ordered_" + std::to_string(playerId)) > 0;
    if (hasOrdered && !Claims::isWaiting(ACT_RECHARGE_CALLBACK_CODE))
        claims.push_back({ACT_RECHARGE_CALLBACK_CODE});
    if (!claims.empty())
        note(playerId, claims);
}

// ---- Claiming until the web server has credited all

constexpr float kFirstPause = 3;
/// Seconds that the player has for a payment before it is claimed without the host app's answer.
constexpr float kPaymentTime = 30;
float nextPause = kFirstPause;
Timer pause;

void claimWaiting();

void claimLater()
{
    pause = Stage::get().scheduler().once(
        [] {
            nextPause *= 2;
            if (app && app->userData)
                claimOrders(app->userData->playerId);
            claimWaiting();
        },
        nextPause);
}

/// Claims again after a pause, unless all is done. When the session has ended, the next login claims again.
void claimLaterUnlessDone(long long code)
{
    if (code == Http::kSessionEnded)
        pause.stop();
    else if (code != HttpRequest::kSuccess || !openOrders[app->userData->playerId].empty())
        claimLater();
}

bool isPayment(const Claim& claim)
{
    return claim.request == ACT_RECHARGE_CALLBACK_CODE;
}

bool isPack(const Claim& claim)
{
    return claim.request == ACT_CORBAN_PAY_CODE || claim.request == ACT_BIGPACKAGE_PAY_CODE;
}

bool isLessonPrize(const Claim& claim)
{
    return claim.request == ACT_GUIDE_GET_AWARDS_CODE;
}

bool isAnswer(long long code)
{
    return code != 0 && code != Http::kSessionEnded;
}

/// Removes balances of 0, with which some replies say that nothing has changed.
json withoutNoughts(json result)
{
    for (const char* balance : {"gold", "diamonds"})
        if (toInteger(result, balance) <= 0)
            result.erase(balance);
    return result;
}

/// Takes in what the web server has credited for a payment or a pack.
void takeCredited(const Claim& claim, const json& result, UserData& account)
{
    account.updateParts(isPack(claim) ? withoutNoughts(result) : result);
    const bool isOfAccount = !claim.gameId || claim.gameId == account.gameId;
    if (isPayment(claim))
        account.setIsGetFirstRecharge(int(toInteger(result, "first_recharge")));
    else if (claim.request == ACT_BIGPACKAGE_PAY_CODE && isOfAccount)
        account.setIsBigGift(1);
    else if (claim.request == ACT_CORBAN_PAY_CODE && isOfAccount && fieldOf(result, "zsj_gift").is_number())
        account.setIsGetCorbanGift(int(toInteger(result, "zsj_gift")));
}

/// Sends a claim to the web server. `isFirst`: this is the first try, and the player reads why if the server refuses.
void ask(const Claim& claim, bool isFirst)
{
    const long long playerId = app->userData->playerId;
    const Claim asked{claim.request, claim.product, claim.gameId, claim.asked + 1};
    if (!change(playerId, claim, asked))
        return;
    const auto answered = [playerId, asked, isFirst](long long code) {
        const bool isOver = code == HttpRequest::kSuccess || (isLessonPrize(asked) && isAnswer(code));
        if (isOver && change(playerId, asked, std::nullopt))
            claimWaiting(); // claims what the player has paid for while this request was under way
        else if (!isOver && code != 0)
            change(playerId, asked, Claim{asked.request, asked.product, asked.gameId});
        claimLaterUnlessDone(isOver ? HttpRequest::kSuccess : code);
        if (isLessonPrize(asked) && isOver && !isFirst)
            HttpRpcCode::updatePlayerInfo(); // the hall still shows the account without the prize
    };
    if (claim.request == ACT_UPDATE_PLAYER_BASE_CODE)
        return HttpRpcCode::updatePlayerInfo(nullptr, answered);
    if (!isPayment(claim) && !isPack(claim) && !isLessonPrize(claim))
        return; // the device's note is damaged
    HttpRequest request{claim.request, HttpRequest::Credits};
    if (!isLessonPrize(claim))
        request.done = [claim](const json& result, UserData& account) { takeCredited(claim, result, account); };
    request.whenOver = answered;
    request.shown = isFirst ? HttpRequest::Refusals : HttpRequest::Nothing;
    // The request doesn't name the pack or prize: the server credits that of this game, or with 0 that of the game that
    // runs.
    request.gameId = isPayment(claim) ? 0 : claim.gameId;
    request.post();
}

/// Whether the account shows that a pack has arrived. `offered` is the gift pack that the account offers now.
bool hasArrived(const Claim& claim, long long offered, bool hasFestivalPack)
{
    if (claim.request == ACT_BIGPACKAGE_PAY_CODE)
        return !offered || offered != claim.product;
    return claim.request == ACT_CORBAN_PAY_CODE && hasFestivalPack;
}

void claim(const Claim& waiting, bool isFirst = false)
{
    if (HttpRequest{waiting.request, HttpRequest::Credits}.isLocked())
        return; // the answer to the request under way sets off the next claim
    if (!waiting.asked || !isPack(waiting))
        return ask(waiting, isFirst);
    const auto read = [waiting](const json& player) {
        if (player.is_object() && hasArrived(waiting, toInteger(player, "gift_id"), toInteger(player, "zsj_gift") == 1))
            change(app->userData->playerId, waiting, std::nullopt);
        else
            ask(waiting, false);
    };
    HttpRpcCode::rpcReadPlayer(waiting.gameId ? waiting.gameId : app->userData->gameId, read, claimLaterUnlessDone);
}

void claimWaiting()
{
    if (!app || !app->userData)
        return;
    for (const Claim& waiting : claimsOf(app->userData->playerId))
        claim(waiting);
}

void add(const Claims::Order& order)
{
    std::vector<Claim> claims = claimsOf(order.playerId);
    for (int request : order.requests)
        claims.push_back({request, order.product, order.gameId});
    note(order.playerId, claims);
    nextPause = kFirstPause;
    if (app->userData && app->userData->playerId == order.playerId)
        for (int request : order.requests)
            claim({request, order.product, order.gameId}, true);
}

} // namespace

Claims::Order Claims::begin(long long productId)
{
    constexpr int kFirstPack = 13, kLudoFestival = 14, kBalootFestival = 15;
    if (!app || !app->userData)
        return {};
    Order order{app->userData->playerId, int(productId), app->userData->gameId, {}};
    if (productId < kFirstPack || productId > kBalootFestival) {
        // The payment is claimed even if the host app never answers: the web server knows what has been paid. A pack is
        // claimed only after the host app has said "paid", since the web server may credit it to whoever asks.
        static int lastNumber = 0;
        order.number = ++lastNumber;
        order.requests.push_back(ACT_RECHARGE_CALLBACK_CODE);
        openOrders[order.playerId].insert(order.number);
        noteOrders(order.playerId);
        nextPause = kPaymentTime;
        claimLater();
    }
    if (productId == app->userData->gift_id)
        order.requests.push_back(ACT_BIGPACKAGE_PAY_CODE);
    else if (productId == kLudoFestival || productId == kBalootFestival)
        order.requests.push_back(ACT_CORBAN_PAY_CODE);
    return order;
}

void Claims::end(const Order& order, bool isPaid)
{
    if (!order.playerId)
        return;
    if (isPaid)
        add(order);
    openOrders[order.playerId].erase(order.number);
    noteOrders(order.playerId);
}

void Claims::readAccount()
{
    if (!app || !app->userData)
        return;
    for (const Claim& claim : claimsOf(app->userData->playerId))
        if (claim.request == ACT_UPDATE_PLAYER_BASE_CODE)
            return ask(claim, false);
    add({app->userData->playerId, 0, 0, {ACT_UPDATE_PLAYER_BASE_CODE}});
}

void Claims::claimLessonPrize()
{
    add({app->userData->playerId, 0, Platform::gameId, {ACT_GUIDE_GET_AWARDS_CODE}});
}

void Claims::claimAll()
{
    if (!app || !app->userData)
        return;
    nextPause = openOrders[app->userData->playerId].empty() ? kFirstPause : kPaymentTime;
    claimWaiting();
}

void Claims::claimAfterLogin()
{
    const long long playerId = app->userData->playerId;
    claimOrders(playerId);
    openOrders.erase(playerId);
    noteOrders(playerId);
    claimAll();
}

bool Claims::isWaiting(int request)
{
    if (!app->userData)
        return false;
    const UserData& account = *app->userData;
    const std::vector<Claim> claims = claimsOf(account.playerId);
    return std::any_of(claims.begin(), claims.end(), [&](const Claim& claim) {
        return claim.request == request && !hasArrived(claim, account.gift_id, account.getIsGetCorbanGift());
    });
}
