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

void claim(int request, const HttpRpcCode::Result& received = nullptr);

/// A refusal may say that an earlier claim, whose reply was lost, has arrived.
void settle(long long playerId, int request, long long code)
{
    std::vector<int> claims = claimsOf(playerId);
    if (const auto settled = std::find(claims.begin(), claims.end(), request); settled != claims.end())
        claims.erase(settled);
    note(playerId, claims);
    if (code != HttpRpcCode::kSuccess)
        HttpRpcCode::updatePlayerInfo();
    if (Claims::isWaiting(request))
        claim(request);
}

void claim(int request, const HttpRpcCode::Result& received)
{
    const auto answered = [request, playerId = app->userData->playerId](long long code) {
        if (code > 0)
            settle(playerId, request, code);
        else if (code != Http::kSessionEnded)
            claimAgainLater();
    };
    if (request == ACT_RECHARGE_CALLBACK_CODE)
        HttpRpcCode::rcpRechargeCallback(answered);
    else if (request == ACT_CORBAN_PAY_CODE)
        HttpRpcCode::onCorbanPayHandle(received, answered);
    else if (request == ACT_BIGPACKAGE_PAY_CODE)
        HttpRpcCode::onBigPackagePayHandle(received, answered);
}

} // namespace

Claims::Purchase Claims::of(long long productId)
{
    constexpr int kFirstPack = 13, kLudoFestival = 14, kBalootFestival = 15;
    if (!app || !app->userData)
        return {};
    Purchase purchase{app->userData->playerId, {}};
    if (productId < kFirstPack || productId > kBalootFestival)
        purchase.requests.push_back(ACT_RECHARGE_CALLBACK_CODE);
    if (productId == app->userData->gift_id)
        purchase.requests.push_back(ACT_BIGPACKAGE_PAY_CODE);
    else if (productId == kLudoFestival || productId == kBalootFestival)
        purchase.requests.push_back(ACT_CORBAN_PAY_CODE);
    return purchase;
}

void Claims::add(const Purchase& purchase, const HttpRpcCode::Result& received)
{
    if (!purchase.playerId)
        return;
    std::vector<int> claims = claimsOf(purchase.playerId);
    claims.insert(claims.end(), purchase.requests.begin(), purchase.requests.end());
    note(purchase.playerId, claims);
    if (app->userData && app->userData->playerId == purchase.playerId)
        for (int request : purchase.requests)
            claim(request, received);
}

void Claims::claimAll()
{
    if (!app || !app->userData)
        return;
    const std::vector<int> claims = claimsOf(app->userData->playerId);
    for (int request : std::set<int>(claims.begin(), claims.end()))
        claim(request);
}

bool Claims::isWaiting(int request)
{
    const std::vector<int> claims = app->userData ? claimsOf(app->userData->playerId) : std::vector<int>();
    return std::find(claims.begin(), claims.end(), request) != claims.end();
}
