#include "app/product/ludo/model/RoomMessages.h"

#include <algorithm>

namespace ludo {

bool MoveRow::hasCaptured() const
{
    return std::any_of(captured.begin(), captured.end(), [](const auto& victim) { return !victim.second.empty(); });
}

Result Result::read(const json& data)
{
    Result result;
    json ranking;
    Entries::readFields(data, result.resultType, result.isTeam, ranking, result.isOffline);
    for (const json& rows : result.isTeam ? toList(ranking) : std::vector<json>{ranking})
        result.ranking.push_back(Entries::read<std::vector<ResultRow>>(rows));
    return result;
}

json Result::write() const
{
    json groups = Entries::write(ranking);
    return {resultType, int(isTeam), isTeam || ranking.empty() ? groups : groups[0], isOffline};
}

AutoPlay AutoPlay::read(const json& data)
{
    AutoPlay state;
    state.playerId = toInteger(data.is_array() ? fieldOf(data, 0) : data);
    if (const json& status = fieldOf(data, 1); !status.is_null())
        state.status = toInteger(status) == 1;
    return state;
}

Ranks Ranks::read(const json& data)
{
    return {Entries::read<std::vector<RankRow>>(data)};
}

} // namespace ludo
