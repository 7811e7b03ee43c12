#include "app/GameIds.h"
#include "app/Globals.h"
#include "app/product/yahtzee/config/YahtzeeConfigHelp.h"
#include "server/lobby/Records.h"
#include "server/requests/Handlers.h"

#include <algorithm>

namespace server {

json refresh(const Request& request)
{
    json reply{{"account", accountRecord(request.account)},
               {"player", playerRecord(request.account, request.gameId, request.lobby.now())}};
    if (request.gameId == GAME_BALOOT_ID) {
        reply["matchInfo"] = tournamentRecord(request.lobby, request.account);
        reply["lastMatchRanking"] = championRecords(request.lobby);
    }
    return reply;
}

json showProfile(const Request& request)
{
    const Account* other = request.lobby.findPlayer(request.number("playerId"));
    return other ? json{{"baseInfo", profileRecord(*other, request.gameId)}} : refusal("There is no such player.");
}

json setLanguage(const Request& request)
{
    const std::string language = request.text("language");
    if (std::find(LANGUAGE_LIST.begin(), LANGUAGE_LIST.end(), language) == LANGUAGE_LIST.end())
        return refusal("The server does not speak \"" + language + "\".");
    request.account.language = language;
    return {};
}

json noteGuideStep(const Request& request)
{
    request.account.guide[request.gameId] = int(request.number("step"));
    if (const long long hint = request.number("stageId"))
        request.account.hints[request.gameId].insert(int(hint));
    return {};
}

json awardGuide(const Request& request)
{
    if (!request.account.rewarded.insert("guide " + std::to_string(request.gameId)).second)
        return refusal("You have had this reward.");
    if (request.gameId != GAME_YAHTZEE_ID) {
        request.account.gold += 500;
        return balances(request.account);
    }
    for (const PveStage* stage : YahtzeeConfigHelp::getPveRealmById(0))
        for (const auto& [item, count] : stage->award)
            request.account.give(item, count);
    constexpr int kFirstMatch = 214; // the points that the tutorial's match brings
    request.account.campaignScore += kFirstMatch;
    return balances(request.account);
}

json noteAction(const Request&)
{
    return {};
}

} // namespace server
