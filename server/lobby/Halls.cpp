#include "server/lobby/Halls.h"

#include "engine/io/Json.h"

#include <algorithm>
#include <stdexcept>

namespace server {

namespace {

std::vector<Hall>& allHalls()
{
    static std::vector<Hall> all;
    return all;
}

} // namespace

json Hall::record() const
{
    json steps = json::object();
    for (size_t i = 0; i < antes.size(); ++i)
        steps[std::to_string(i + 1)] = antes[i];
    if (!opensAtLevel.empty())
        steps = {{"limit", opensAtLevel}, {"ante_config", steps}};
    return {
        {"game_id", gameId}, {"hid", hid}, {"ante", ante}, {"hall_type", type}, {"ante_config", Json::encode(steps)}};
}

const std::vector<Hall>& halls()
{
    return allHalls();
}

void addHalls(int gameId, std::vector<Hall> halls)
{
    for (Hall& hall : halls) {
        hall.gameId = gameId;
        if (const Hall* other = findHall(hall.hid))
            throw std::logic_error("hall " + std::to_string(hall.hid) + " of game " + std::to_string(gameId) +
                                   " has the number of one of game " + std::to_string(other->gameId));
        allHalls().push_back(std::move(hall));
    }
}

const Hall* findHall(int hid)
{
    auto found = std::find_if(halls().begin(), halls().end(), [=](const Hall& hall) { return hall.hid == hid; });
    return found == halls().end() ? nullptr : &*found;
}

} // namespace server
