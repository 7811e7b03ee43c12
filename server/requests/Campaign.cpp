#include "app/GameIds.h"
#include "app/product/yahtzee/config/YahtzeeConfigHelp.h"
#include "server/lobby/Halls.h"
#include "server/lobby/Records.h"
#include "server/lobby/Season.h"
#include "server/requests/Handlers.h"

namespace server {

json startStage(const Request& request)
{
    const int realm = int(request.number("pveId"));
    const PveStage* stage = YahtzeeConfigHelp::getPveRealmInfoById(int(request.number("rid")));
    const auto current = request.account.realms.find(realm);
    if (!stage || current == request.account.realms.end() || current->second != stage->rid)
        return refusal("You cannot play this one now.");
    if (request.account.lockedUntil[realm] > request.lobby.now())
        return refusal("This one is locked for a while.");
    if (request.account.gold < stage->costGold)
        return refusal("You need " + std::to_string(stage->costGold) + " gold to play.");
    Terms terms{GAME_YAHTZEE_ID, kDiceCampaignHall, stage->costGold};
    terms.stage = stage->rid;
    terms.isPrivate = true;
    return takeSeat(request, terms);
}

json unlockRealm(const Request& request)
{
    constexpr int kPrice = 10;
    const auto lock = request.account.lockedUntil.find(int(request.number("pveId")));
    if (lock != request.account.lockedUntil.end() && lock->second > request.lobby.now()) {
        if (!request.account.pay(0, kPrice))
            return refusalOf(request, "YA_ALERT_DIAMONDS_INSUFFICIENT");
        request.account.lockedUntil.erase(lock);
    }
    return {{"pveInfo", campaignRecords(request.account)}, {"diamonds", request.account.diamonds}};
}

json showCampaignRanking(const Request& request)
{
    json rows = json::array();
    std::vector<long long> players = request.account.friends;
    players.push_back(request.account.playerId);
    for (long long id : players)
        if (const Account* player = request.lobby.findPlayer(id)) {
            rows.push_back(rowOf(*player, request.gameId));
            rows.back()["pve_score"] = player->campaignScore;
        }
    return {{"data", rows}};
}

json takeAchievement(const Request& request)
{
    Account& account = request.account;
    const auto award = achievements().find(int(request.number("awardId")));
    if (award == achievements().end() || account.campaignScore < award->first)
        return refusal("You have not reached this yet.");
    if (!account.achievements.insert(award->first).second)
        return refusal("You have taken this already.");
    account.give(award->second.first, award->second.second);
    json reply = belongings(account);
    reply["achievement_award"] = account.achievements;
    return reply;
}

} // namespace server
