#pragma once

#include <map>
#include <string>
#include <utility>

namespace server {

/// Leagues and campaigns run from Monday to Monday.
constexpr long long kWeek = 7 * 24 * 3600;
constexpr long long endOfWeek(long long now)
{
    constexpr long long kFirstMonday = 4 * 24 * 3600; // 1970 began on a Thursday
    return now - (now - kFirstMonday) % kWeek + kWeek;
}

/// What the campaign awards for a season's score: an item and how many.
const std::map<int, std::pair<std::string, int>>& achievements();

} // namespace server
