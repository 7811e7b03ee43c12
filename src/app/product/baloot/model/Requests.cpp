#include "app/product/baloot/model/Requests.h"

#include "app/utils/common/JsonValues.h"
#include "app/utils/models/UserData.h"
#include "engine/base/Errors.h"

namespace baloot {

namespace {

constexpr long long kThisWeek = 0;

HttpRequest rankingOf(long long matchId, Requests::Ranking callback, HttpRequest::Callback otherwise)
{
    HttpRequest request{Requests::kGetMatchRanking, HttpRequest::Asks, {{"matchId", matchId}}};
    request.done = [callback = std::move(callback)](const nlohmann::json& result, UserData&) {
        notify(callback, fieldOf(result, "ranking"), fieldOf(result, "lastRanking"));
    };
    request.otherwise = std::move(otherwise);
    request.shown = HttpRequest::Refusals;
    return request;
}

} // namespace

void Requests::signUp()
{
    HttpRequest{kSignUp, HttpRequest::Orders, json::object(), updateParts()}.post();
}

void Requests::getMatchRanking(long long matchId, Ranking callback, HttpRequest::Callback otherwise)
{
    rankingOf(matchId, std::move(callback), std::move(otherwise)).post();
}

void Requests::getWeeklyRanking(Ranking callback, HttpRequest::Callback otherwise)
{
    HttpRequest request = rankingOf(kThisWeek, std::move(callback), std::move(otherwise));
    request.shown = HttpRequest::Failures;
    request.post();
}

void Requests::countPlayers()
{
    HttpRequest request{kCountPlayers, HttpRequest::Asks, json::object(), updateParts()};
    request.shown = HttpRequest::Nothing;
    request.post();
}

} // namespace baloot
