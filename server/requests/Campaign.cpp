#include "app/GameIds.h"
#include "app/product/yahtzee/config/YahtzeeConfigHelp.h"
#include "server/lobby/Halls.h"
#include "server/lobby/Records.h"
#include "server/lobby/Season.h"
#include "server/requests/Handlers.h"

namespace server {

json startRealm(const Call& call)
{
    const int chapter = int(call.number("pveId"));
    const PveRealm* realm = YahtzeeConfigHelp::getPveRealmInfoById(int(call.number("rid")));
    const auto current = call.account.realms.find(chapter);
    if (!realm || current == call.account.realms.end() || current->second != realm->rid)
        return refusal("You cannot play this one now.");
    if (call.account.lockedUntil[chapter] > call.lobby.now())
        return refusal("This one is locked for a while.");
    if (call.account.gold < realm->costGold)
        return refusal("You need " + std::to_string(realm->costGold) + " gold to play.");
    Terms terms{GAME_YAHTZEE_ID, kDiceCampaignHall, realm->costGold};
    terms.realm = realm->rid;
    terms.isPrivate = true;
    return takeSeat(call, terms);
}

json unlockRealm(const Call& call)
{
    constexpr int kPrice = 10;
    const auto lock = call.account.lockedUntil.find(int(call.number("pveId")));
    if (lock != call.account.lockedUntil.end() && lock->second > call.lobby.now()) {
        if (!call.account.pay(0, kPrice))
            return refusal("You cannot afford this.");
        call.account.lockedUntil.erase(lock);
    }
    return {{"pveInfo", campaignRecords(call.account)}, {"diamonds", call.account.diamonds}};
}

json showCampaignRanking(const Call& call)
{
    json rows = json::array();
    std::vector<long long> players = call.account.friends;
    players.push_back(call.account.playerId);
    for (long long id : players)
        if (const Account* player = call.lobby.findPlayer(id)) {
            rows.push_back(rowOf(*player, call.gameId));
            rows.back()["pve_score"] = player->campaignScore;
        }
    return {{"data", rows}};
}

json takeAchievement(const Call& call)
{
    Account& account = call.account;
    const auto award = achievements().find(int(call.number("awardId")));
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
