#include "app/utils/network/Claims.h"

#include "app/MyApp.h"
#include "app/utils/common/Numbers.h"
#include "app/utils/event/GameEvent.h"
#include "app/utils/models/UserData.h"
#include "app/utils/network/Http.h"
#include "engine/io/Json.h"
#include "engine/io/Preferences.h"
#include "engine/scene/Stage.h"

#include <algorithm>
#include <set>

using nlohmann::json;

namespace {

constexpr float kBetweenClaims = 30;

/// Requests by their numbers. One that is there twice credits two purchases.
std::vector<int> claimsOf(long long playerId)
{
    return toIntegers(decodedJson(Preferences::text("paid_" + std::to_string(playerId))));
}

/// Payments that the host has not answered for.
int ordersOf(long long playerId)
{
    return int(Preferences::number("ordered_" + std::to_string(playerId)));
}

void noteOrders(long long playerId, int orders)
{
    Preferences::setNumber("ordered_" + std::to_string(playerId), std::max(0, orders));
    Preferences::save();
}

void note(long long playerId, const std::vector<int>& claims)
{
    Preferences::setText("paid_" + std::to_string(playerId), Json::encode(claims));
    Preferences::save(); // the client may be ended at any moment
    GameEvent::dispatchEvent(GameEvent::GAME_BIG_GIFT_STATE);
}

void claimAgainLater()
{
    static Timer pause;
    pause.stop();
    pause = Stage::get().scheduler().schedule(
        [] {
            pause.stop();
            Claims::claimAll();
        },
        kBetweenClaims);
}

void claim(int request, bool isFirst = false, const HttpRpcCode::Result& received = nullptr);

/// A refusal may say that an earlier claim, whose reply was lost, has arrived. Where the server knows by itself what
/// has been paid, it is asked once more after the next login.
void settle(long long playerId, int request, long long code)
{
    std::vector<int> claims = claimsOf(playerId);
    if (const auto settled = std::find(claims.begin(), claims.end(), request); settled != claims.end())
        claims.erase(settled);
    note(playerId, claims);
    if (code != HttpRpcCode::kSuccess && request == ACT_RECHARGE_CALLBACK_CODE)
        noteOrders(playerId, ordersOf(playerId) + 1);
    if (code != HttpRpcCode::kSuccess)
        Claims::readAccount();
    if (Claims::isWaiting(request))
        claim(request);
}

bool isPack(int request)
{
    return request == ACT_CORBAN_PAY_CODE || request == ACT_BIGPACKAGE_PAY_CODE;
}

/// `isFirst`: none has been on its way before.
void claim(int request, bool isFirst, const HttpRpcCode::Result& received)
{
    const auto answered = [request, isFirst, playerId = app->userData->playerId](long long code) {
        const bool isRefused = code > 0 && code != HttpRpcCode::kSuccess;
        if (isRefused && isFirst && isPack(request))
            return Claims::readAccount(); // it cannot have arrived, and waits for the next chance
        if (code == HttpRpcCode::kSuccess || (code > 0 && request != ACT_UPDATE_PLAYER_BASE_CODE))
            settle(playerId, request, code);
        else if (code != Http::kSessionEnded)
            claimAgainLater();
    };
    if (request == ACT_RECHARGE_CALLBACK_CODE)
        HttpRpcCode::rcpRechargeCallback(answered, isFirst); // later he has not asked for anything
    else if (request == ACT_CORBAN_PAY_CODE)
        HttpRpcCode::onCorbanPayHandle(received, answered);
    else if (request == ACT_BIGPACKAGE_PAY_CODE)
        HttpRpcCode::onBigPackagePayHandle(received, answered);
    else if (request == ACT_UPDATE_PLAYER_BASE_CODE)
        HttpRpcCode::updatePlayerInfo(nullptr, answered);
}

void add(const Claims::Purchase& purchase, const HttpRpcCode::Result& received = nullptr)
{
    std::vector<int> claims = claimsOf(purchase.playerId);
    claims.insert(claims.end(), purchase.requests.begin(), purchase.requests.end());
    note(purchase.playerId, claims);
    if (app->userData && app->userData->playerId == purchase.playerId)
        for (int request : purchase.requests)
            claim(request, true, received);
}

Claims::Purchase purchaseOf(long long productId)
{
    constexpr int kFirstPack = 13, kLudoFestival = 14, kBalootFestival = 15;
    Claims::Purchase purchase{app->userData->playerId, {}};
    if (productId < kFirstPack || productId > kBalootFestival)
        purchase.requests.push_back(ACT_RECHARGE_CALLBACK_CODE);
    if (productId == app->userData->gift_id)
        purchase.requests.push_back(ACT_BIGPACKAGE_PAY_CODE);
    else if (productId == kLudoFestival || productId == kBalootFestival)
        purchase.requests.push_back(ACT_CORBAN_PAY_CODE);
    return purchase;
}

/// The usual request names no product: the server knows from the host what has been paid. One for a pack may credit it
/// to whoever asks, so it has to wait until the host has said "paid".
bool isSafeToAsk(const Claims::Purchase& purchase)
{
    return !purchase.requests.empty() && purchase.requests.front() == ACT_RECHARGE_CALLBACK_CODE;
}

} // namespace

Claims::Purchase Claims::begin(long long productId)
{
    if (!app || !app->userData)
        return {};
    const Purchase purchase = purchaseOf(productId);
    if (isSafeToAsk(purchase))
        noteOrders(purchase.playerId, ordersOf(purchase.playerId) + 1);
    return purchase;
}

void Claims::end(const Purchase& purchase, bool isPaid, const HttpRpcCode::Result& received)
{
    if (!purchase.playerId)
        return;
    if (isPaid)
        add(purchase, received);
    if (isSafeToAsk(purchase))
        noteOrders(purchase.playerId, ordersOf(purchase.playerId) - 1);
}

void Claims::readAccount()
{
    if (!app || !app->userData)
        return;
    if (isWaiting(ACT_UPDATE_PLAYER_BASE_CODE))
        claim(ACT_UPDATE_PLAYER_BASE_CODE);
    else
        add({app->userData->playerId, {ACT_UPDATE_PLAYER_BASE_CODE}});
}

void Claims::claimAll()
{
    if (!app || !app->userData)
        return;
    const std::vector<int> claims = claimsOf(app->userData->playerId);
    for (int request : std::set<int>(claims.begin(), claims.end()))
        claim(request);
}

void Claims::claimAfterLogin()
{
    const long long playerId = app->userData->playerId;
    std::vector<int> claims = claimsOf(playerId);
    if (ordersOf(playerId) > 0) {
        claims.push_back(ACT_RECHARGE_CALLBACK_CODE);
        note(playerId, claims);
        noteOrders(playerId, 0);
    }
    claimAll();
}

bool Claims::isWaiting(int request)
{
    const std::vector<int> claims = app->userData ? claimsOf(app->userData->playerId) : std::vector<int>();
    return std::find(claims.begin(), claims.end(), request) != claims.end();
}
