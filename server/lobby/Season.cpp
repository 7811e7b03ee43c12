#include "server/lobby/Season.h"

#include "app/product/yahtzee/config/YahtzeeConfigHelp.h"
#include "server/lobby/Account.h"

#include <algorithm>

namespace server {

const std::map<int, std::pair<std::string, int>>& achievements()
{
    static const std::map<int, std::pair<std::string, int>> achievements{
        {200, {"1001", 1}},  {600, {"gold", 2000}},     {1200, {"1001", 3}}, {2000, {"diamonds", 50}},
        {3000, {"1002", 1}}, {4500, {"diamonds", 150}}, {6000, {"2006", 1}}};
    return achievements;
}

void openRealm(Account& account)
{
    for (const PveInfo& realm : YahtzeeConfigHelp::getPveList()) {
        const std::vector<const PveStage*> stages = YahtzeeConfigHelp::getPveRealmById(realm.id);
        if (realm.id && !stages.empty() && account.realms.emplace(realm.id, stages.front()->rid).second)
            return;
    }
}

void clearStage(Account& account, const PveStage& stage)
{
    const std::vector<const PveStage*> stages = YahtzeeConfigHelp::getPveRealmById(stage.pveId);
    const auto next = std::find(stages.begin(), stages.end(), &stage) + 1;
    account.realms[stage.pveId] = next < stages.end() ? (*next)->rid : 0;
    if (next == stages.end())
        openRealm(account);
}

void startSeason(Account& account)
{
    account.campaignScore = 0;
    account.achievements.clear();
    account.lockedUntil.clear();
    for (auto& [realm, stage] : account.realms)
        stage = YahtzeeConfigHelp::getPveRealmById(realm).front()->rid;
}

} // namespace server
