#include "app/GameIds.h"
#include "app/Globals.h"
#include "app/product/yahtzee/config/YahtzeeConfigHelp.h"
#include "server/lobby/Records.h"
#include "server/requests/Handlers.h"

#include <algorithm>

namespace server {

json refresh(const Call& call)
{
    json reply{{"account", accountRecord(call.account)},
               {"player", playerRecord(call.account, call.gameId, call.lobby.now())}};
    if (call.gameId == GAME_BALOOT_ID) {
        reply["matchInfo"] = tournamentRecord(call.lobby, call.account);
        reply["lastMatchRanking"] = championRecords(call.lobby);
    }
    return reply;
}

json showProfile(const Call& call)
{
    const Account* other = call.lobby.findPlayer(call.number("playerId"));
    return other ? json{{"baseInfo", profileRecord(*other, call.gameId)}} : refusal("There is no such player.");
}

json setLanguage(const Call& call)
{
    const std::string language = call.text("language");
    if (std::find(LANGUAGE_LIST.begin(), LANGUAGE_LIST.end(), language) == LANGUAGE_LIST.end())
        return refusal("The server does not speak \"" + language + "\".");
    call.account.language = language;
    return {};
}

json noteGuideStep(const Call& call)
{
    call.account.guide[call.gameId] = int(call.number("step"));
    if (const long long hint = call.number("stageId"))
        call.account.hints[call.gameId].insert(int(hint));
    return {};
}

json awardGuide(const Call& call)
{
    if (!call.account.rewarded.insert("guide " + std::to_string(call.gameId)).second)
        return refusal("You have had this reward.");
    if (call.gameId != GAME_YAHTZEE_ID) {
        call.account.gold += 500;
        return balances(call.account);
    }
    for (const PveRealm* realm : YahtzeeConfigHelp::getPveRealmById(0))
        for (const auto& [item, count] : realm->award)
            call.account.give(item, count);
    constexpr int kFirstMatch = 214; // the points that the tutorial's match brings
    call.account.campaignScore += kFirstMatch;
    return balances(call.account);
}

json noteAction(const Call&)
{
    return {};
}

} // namespace server
