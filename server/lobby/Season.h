#pragma once

#include <map>
#include <string>
#include <utility>

struct PveRealm;

namespace server {

struct Account;

/// Leagues and campaigns run from Monday to Monday.
constexpr long long kWeek = 7 * 24 * 3600;
constexpr long long endOfWeek(long long now)
{
    constexpr long long kFirstMonday = 4 * 24 * 3600; // 1970 began on a Thursday
    return now - (now - kFirstMonday) % kWeek + kWeek;
}

/// What the campaign awards for a season's score: an item and how many.
const std::map<int, std::pair<std::string, int>>& achievements();

/// A player begins with some realms. Whoever has cleared all stages of one gets another.
constexpr int kFirstRealms = 3;
void openRealm(Account& account);
/// The next stage can be played.
void clearStage(Account& account, const PveRealm& stage);
/// He begins the road anew, and the realms that are open to him.
void startSeason(Account& account);

} // namespace server
