#include "server/lobby/Tournament.h"

#include "server/tables/BalootRobot.h"

#include <algorithm>

namespace server {

Tournament::Tournament(const std::deque<Account>& accounts)
{
    constexpr size_t kSeats = 4;
    for (const Account& account : accounts) {
        if (!account.sessionId.empty())
            continue;
        if (elsewhere_.empty() || elsewhere_.back().players.size() == kSeats)
            elsewhere_.emplace_back();
        elsewhere_.back().players.push_back(account.playerId);
        scores_[account.playerId] = 0;
    }
}

void Tournament::seat(long long playerId)
{
    if (seated_.insert(playerId).second)
        scores_[playerId] = 0;
}

long long Tournament::scoreOf(long long playerId) const
{
    auto found = scores_.find(playerId);
    return found == scores_.end() ? 0 : found->second;
}

/// Plays all four seats of each table, even an empty one, or one whose player now sits at one of the server's tables.
/// Such a seat scores for nobody.
void Tournament::playElsewhere(int deals)
{
    for (; dealsElsewhere_ < deals; ++dealsElsewhere_)
        for (Elsewhere& table : elsewhere_) {
            playDeal(table.referee);
            int seat = 0;
            for (long long playerId : table.players) {
                const size_t team = size_t(baloot::Referee::teamOf(++seat));
                if (!isSeated(playerId))
                    addScore(playerId, table.referee.getResults()[team].score);
            }
        }
}

std::vector<Tournament::Row> Tournament::standings() const
{
    std::vector<Row> rows;
    for (const auto& [playerId, score] : scores_)
        rows.push_back({playerId, score, 0});
    std::sort(rows.begin(), rows.end(), [](const Row& a, const Row& b) {
        return std::pair(a.score, a.playerId) > std::pair(b.score, b.playerId); // made-up players have the lowest ids
    });
    for (size_t i = 0; i < rows.size(); ++i)
        rows[i].place = i > 0 && rows[i].score == rows[i - 1].score ? rows[i - 1].place : int(i) + 1;
    return rows;
}

long long Tournament::prizeFor(int place)
{
    constexpr std::pair<int, long long> kPrizes[] = {{1, 50000}, {2, 20000}, {3, 10000}, {6, 500}, {10, 100}};
    for (const auto& [lastPlace, gold] : kPrizes)
        if (place <= lastPlace)
            return gold;
    return 0;
}

} // namespace server
