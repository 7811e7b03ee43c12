#pragma once

#include <map>
#include <string>
#include <utility>

struct PveStage;

namespace server {

struct Account;

/// Leagues and campaigns run from Monday to Monday.
constexpr long long kWeek = 7 * 24 * 3600;
constexpr long long endOfWeek(long long now)
{
    constexpr long long kFirstMonday = 4 * 24 * 3600; // 1970 began on a Thursday
    return now - (now - kFirstMonday) % kWeek + kWeek;
}

/// The awards of the dice game's campaign. Key: the score in a season; value: "gold", "diamonds" or an item, and how
/// many.
const std::map<int, std::pair<std::string, int>>& achievements();

/// How many realms of the campaign a new player finds open.
constexpr int kFirstRealms = 3;
void openRealm(Account& account);
/// Opens the next stage of the realm, or another realm when this was the last stage.
void clearStage(Account& account, const PveStage& stage);
/// Sets the campaign back to its beginning, for a new week. Open realms stay open.
void startSeason(Account& account);

} // namespace server
