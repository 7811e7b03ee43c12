#include "app/product/baloot/model/Requests.h"

#include "app/utils/common/Numbers.h"
#include "app/utils/models/UserData.h"
#include "engine/base/Errors.h"

namespace baloot {

void Requests::signUp()
{
    HttpRequest{kSignUp, HttpRequest::Orders, json::object(), updateParts()}.post();
}

void Requests::getMatchRanking(long long matchId, Ranking callback, HttpRequest::Callback whenOver)
{
    HttpRequest request{kGetMatchRanking, HttpRequest::Asks, {{"matchId", matchId}}};
    request.done = [callback = std::move(callback)](const json& result, UserData&) {
        notify(callback, fieldOf(result, "ranking"), fieldOf(result, "lastRanking"));
    };
    request.whenOver = std::move(whenOver);
    request.showLoading = false;
    request.post();
}

void Requests::countPlayers()
{
    HttpRequest request{kCountPlayers, HttpRequest::Asks, json::object(), updateParts()};
    request.showLoading = request.showRefusal = false; // he has not asked for them
    request.post();
}

} // namespace baloot
