#include "app/product/yahtzee/model/Requests.h"

#include "app/MyApp.h"
#include "app/product/yahtzee/model/Account.h"
#include "app/product/yahtzee/model/RoomKind.h"
#include "app/utils/common/JsonValues.h"
#include "app/utils/models/UserData.h"
#include "app/utils/network/HttpRpcCode.h"
#include "app/utils/network/RoomReply.h"
#include "engine/base/Errors.h"

#include <algorithm>

namespace yahtzee {

namespace {

void enterRoomOrHall(const json& result, UserData& account)
{
    if (hasRecord(result, "gameServer") && hasRecord(result, "room"))
        enterOpenRoom(result, account);
    else
        app->enterHall();
}

} // namespace

void Requests::choosePet(int petId, Callback callback)
{
    auto done = [petId, callback = std::move(callback)](const json&, UserData& account) {
        account.of<Account>().petId = petId;
        notify(callback);
    };
    HttpRequest{kChoosePet, HttpRequest::Orders, {{"petId", petId}}, done}.post();
}

void Requests::chooseSkin(int skinId, Callback callback)
{
    auto done = [skinId, callback = std::move(callback)](const json&, UserData& account) {
        account.of<Account>().skinId = skinId;
        notify(callback);
    };
    HttpRequest{kChooseSkin, HttpRequest::Orders, {{"skinId", skinId}}, done}.post();
}

void Requests::buyItem(int itemId, bool forDiamonds, std::optional<int> count, Callback callback)
{
    json fields{{"itemId", itemId}, {"buyType", int(forDiamonds)}};
    if (count)
        fields["itemNum"] = *count;
    HttpRequest{kBuyItem, HttpRequest::Orders, fields, updateParts(std::move(callback))}.post();
}

void Requests::scratchCard(int itemId, Result callback)
{
    HttpRequest{kScratchCard, HttpRequest::Orders, {{"itemId", itemId}}, handOver(std::move(callback))}.post();
}

void Requests::takeScratched(int itemId, Result callback, Callback otherwise)
{
    HttpRequest request{kTakeScratched, HttpRequest::Orders, {{"itemId", itemId}}};
    request.done = [itemId, callback = std::move(callback)](const json& result, UserData& account) {
        account.of<Account>().spend(itemId);
        account.updateParts(result);
        notify(callback, result);
    };
    request.otherwise = std::move(otherwise);
    request.shown = HttpRequest::Failures;
    request.post();
}

void Requests::lookAtItems()
{
    Http::tell(kLookAtItems);
    ++app->userData->orders; // the reply to an earlier reading may still name them as new
    app->userData->of<Account>().setNewItem(false);
}

void Requests::playWithFriends(long long ante, Callback otherwise)
{
    HttpRequest{ACT_GET_PLAYER_BASE_CODE,
                HttpRequest::Joins,
                {{"playerId", app->userData->playerId}, {"hid", int(FriendsHall)}, {"ante", ante}, {"play_model", 1}},
                enterOpenRoom,
                std::move(otherwise)}
        .post();
}

void Requests::getChallenges(Result callback, bool showsWait)
{
    HttpRequest request{kGetChallenges, HttpRequest::Asks, json::object(), handOver(std::move(callback))};
    request.shown = showsWait ? HttpRequest::WaitingView : HttpRequest::Refusals;
    request.post();
}

void Requests::challenge(long long opponentId)
{
    HttpRequest{kChallenge, HttpRequest::Joins, {{"opponentId", opponentId}}, enterRoomOrHall}.post();
}

void Requests::acceptChallenge(long long challenge)
{
    HttpRequest{kAcceptChallenge, HttpRequest::Joins, {{"cid", challenge}}, enterOpenRoom}.post();
}

void Requests::refuseChallenge(long long challenge, Result callback)
{
    HttpRequest{kRefuseChallenge, HttpRequest::Asks, {{"cid", challenge}}, handOver(std::move(callback))}.post();
}

void Requests::getChallengeRecords(Result callback, Callback otherwise, bool showsWait)
{
    HttpRequest request{kGetChallengeRecords, HttpRequest::Asks, json::object(), handOver(std::move(callback)),
                        std::move(otherwise)};
    request.shown = showsWait ? HttpRequest::WaitingView : HttpRequest::Nothing;
    request.post();
}

void Requests::playStage(int pveId, int rid, int petId)
{
    HttpRequest{kPlayStage, HttpRequest::Joins, {{"pveId", pveId}, {"rid", rid}, {"petId", petId}}, enterRoomOrHall}
        .post();
}

void Requests::unlockStage(int pveId, Callback callback)
{
    HttpRequest{kUnlockStage, HttpRequest::Orders, {{"pveId", pveId}}, updateParts(std::move(callback))}.post();
}

void Requests::getRoad(Result callback)
{
    HttpRequest request{kGetRoad, HttpRequest::Asks, json::object(), handOver(std::move(callback))};
    request.shown = HttpRequest::Refusals; // the player can look at the road before the friends appear on it
    request.post();
}

void Requests::takeAchievement(int score, Callback callback)
{
    HttpRequest request{kTakeAchievement, HttpRequest::Orders, {{"awardId", score}}, updateParts(callback)};
    // The reply to an earlier claim may have been lost, and a second claim is refused. The account says whether the
    // player has the prize.
    request.otherwise = [score, callback = std::move(callback)] {
        HttpRpcCode::updatePlayerInfo([score, callback] {
            const std::vector<int>& taken = app->userData->of<Account>().takenPrizes;
            if (std::find(taken.begin(), taken.end(), score) != taken.end())
                notify(callback);
        });
    };
    request.post();
}

void Requests::cancelMatching()
{
    Http::tell(kCancelMatching);
}

} // namespace yahtzee
