#include "app/product/baloot/model/Account.h"

#include "app/Globals.h"

#include <algorithm>

namespace baloot {

std::vector<Account::Field> Account::fields()
{
    return {
        ifGiven("win_num", &Account::won),
        ifGiven("fail_num", &Account::lost),
        ifGiven("hallPlayerNum", &Account::hallPlayers, NEW_HALL_PLAYERS),
        ifGiven("matchInfo", &Account::setMatchInfo),
        ifGiven("lastMatchRanking", &Account::champions, NEW_CHAMPIONS),
    };
}

int Account::playersIn(int hall) const
{
    return int(toInteger(hallPlayers, std::to_string(hall).c_str()));
}

void Account::setMatchInfo(const json& matchInfo)
{
    matchInfo_ = matchInfo;
    if (watcher)
        watcher->updateMatchInfoHandle(matchInfo_);
    GameEvent::dispatchEvent(NEW_MATCH_INFO);
}

long long Account::secondsToMatch() const
{
    return std::max(0LL, getMatchInfo("begin_time") - SERVERTIME);
}

void Account::remindOfMatch() const
{
    if (watcher)
        watcher->onBetweenViewToControllPopupAlertHandle();
}

} // namespace baloot
