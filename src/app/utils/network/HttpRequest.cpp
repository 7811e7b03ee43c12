#include "app/utils/network/HttpRequest.h"

#include "app/Game.h"
#include "app/MyApp.h"
#include "app/utils/common/JsonValues.h"
#include "app/utils/models/UserData.h"
#include "app/utils/network/Claims.h"
#include "app/utils/network/NetworkNews.h"
#include "app/utils/seats/Seats.h"
#include "engine/base/Errors.h"
#include "engine/scene/Stage.h"

#include <algorithm>
#include <memory>
#include <set>

namespace {

constexpr int kShortage = 600;

/// Requests without an answer yet. One that ends with the stage, unanswered, expires here and locks out no others.
std::set<std::weak_ptr<const HttpRequest>, std::owner_less<>> requestsUnderWay;

} // namespace

bool HttpRequest::locksOut(const HttpRequest& other) const
{
    return kind == Joins ? other.kind == Joins
                         : kind != Asks && protocolNo == other.protocolNo && fields == other.fields;
}

bool HttpRequest::isLocked() const
{
    return std::any_of(requestsUnderWay.begin(), requestsUnderWay.end(), [this](const auto& each) {
        const std::shared_ptr<const HttpRequest> other = each.lock();
        return other && other->locksOut(*this);
    });
}

Http::Failure HttpRequest::failure() const
{
    if (shown < Failures)
        return nullptr;
    return [isJoin = kind == Joins](bool unreachable) {
        if (unreachable)
            notify(isJoin ? NetworkNews::seatUnknown : NetworkNews::unreachable);
    };
}

void HttpRequest::post() const
{
    if (isLocked())
        return end();
    auto request = std::make_shared<HttpRequest>(*this);
    requestsUnderWay.insert(request);
    if (kind != Joins)
        return send(request);
    Game::current().readMatchAhead();
    const auto endWait = shown == WaitingView && NetworkNews::waits ? NetworkNews::waits() : nullptr;
    const auto offerCancel = [request, since = Stage::get().time()] {
        if (request->shown == WaitingView)
            notify(NetworkNews::mayCancel, since, [request] { cancel(request); });
    };
    offerCancel();
    const auto join = [request, endWait, offerCancel, room = std::weak_ptr(app->gameUser), session = Http::session()] {
        notify(endWait);
        // The request is no longer under way. Otherwise, holdBack() could not post it after the player's YES.
        if (!requestsUnderWay.erase(request))
            return; // the player has cancelled it
        // settle() may have led the player to the seat of an earlier join, and somebody else may have logged in.
        const bool isElsewhere = room.lock() != app->gameUser || session != Http::session();
        if (isElsewhere || app->seats->holdBack([request] { request->post(); }))
            return request->end();
        requestsUnderWay.insert(request);
        send(request);
        offerCancel();
    };
    app->seats->settle(join);
}

/// Lets the player go on without the answer to a join. If the server gives them a seat all the same, they leave it, or
/// are led there if its match runs.
void HttpRequest::cancel(const std::shared_ptr<HttpRequest>& request)
{
    if (!requestsUnderWay.erase(request))
        return;
    request->end();
    request->isCancelled = true;
    request->shown = Nothing;
    request->otherwise = request->shortage = nullptr;
    request->whenOver = nullptr;
    request->done = [](const json& result, UserData&) { app->seats->giveBack(result); };
    app->seats->cancelJoin();
}

void HttpRequest::send(const std::shared_ptr<HttpRequest>& request)
{
    const auto fail = [request, failure = request->failure()](bool unreachable) {
        if (!request->isCancelled)
            notify(failure, unreachable);
    };
    Http::post(
        request->protocolNo, request->fields,
        [request](const json& reply) {
            requestsUnderWay.erase(request); // otherwise `done` could not send the same request again
            request->handle(fieldOf(reply, "responseData"));
        },
        fail, request->shown == WaitingView,
        [request](long long code) {
            requestsUnderWay.erase(request);
            request->end(code);
            if (code == 0)
                request->findWhatIsLost();
        },
        request->shown >= Refusals, request->gameId);
}

/// Takes in the server's reply. After a refusal, end() will call `otherwise` or `shortage`.
void HttpRequest::handle(const json& result)
{
    if (!result.is_object() || !app->userData)
        return;
    const long long code = toInteger(result, "code");
    if (code == kSuccess) {
        otherwise = nullptr;
        app->userData->orders += kind == Orders || kind == Credits;
        if (done)
            done(result, *app->userData);
    } else if (code == kShortage && shortage) {
        otherwise = shortage;
    } else if (const std::string text = toText(result, "msg"); shown >= Refusals && !text.empty()) {
        notify(NetworkNews::message, text);
    }
}

void HttpRequest::end(long long code) const
{
    notify(otherwise);
    notify(whenOver, code);
}

/// Finds out what has become of a request without an answer: the player may have a seat, or what they wanted to buy.
void HttpRequest::findWhatIsLost() const
{
    if (isCancelled)
        return app->seats->cancelJoin();
    if (kind == Joins)
        return app->seats->findLostSeat();
    if (kind != Orders || !app->userData)
        return;
    app->userData->isInDoubt = true;
    ++app->userData->orders; // the reply to an earlier reading may lack this one
    Claims::readAccount();
}

HttpRequest::Done handOver(HttpRequest::Result callback)
{
    return [callback = std::move(callback)](const nlohmann::json& result, UserData&) { notify(callback, result); };
}

HttpRequest::Done updateParts(HttpRequest::Callback callback)
{
    return [callback = std::move(callback)](const nlohmann::json& result, UserData& account) {
        account.updateParts(result);
        notify(callback);
    };
}
