#include "server/tables/SpyRules.h"

#include "app/product/spy/model/Ballot.h"
#include "engine/base/Random.h"

namespace server {

SpyRules::SpyRules(spy::Players players) : players_(std::move(players))
{
    const size_t spies = players_.size() >= 7 ? 2 : 1;
    while (spies_.size() < spies) {
        const long long player = Random::oneOf(players_);
        if (!isSpy(player))
            spies_.push_back(player);
    }
}

bool SpyRules::isSpy(long long player) const
{
    return spy::Ballot::contains(spies_, player);
}

spy::Players SpyRules::playersOf(int role) const
{
    spy::Players found;
    std::copy_if(players_.begin(), players_.end(), std::back_inserter(found),
                 [=](long long player) { return roleOf(player) == role; });
    return found;
}

void SpyRules::remove(long long player)
{
    if (isIn(player))
        out_.push_back(player);
}

bool SpyRules::isIn(long long player) const
{
    return spy::Ballot::contains(players_, player) && !spy::Ballot::contains(out_, player);
}

spy::Players SpyRules::remaining() const
{
    spy::Players left;
    std::copy_if(players_.begin(), players_.end(), std::back_inserter(left),
                 [this](long long player) { return isIn(player); });
    return left;
}

int SpyRules::countLeft(int role) const
{
    const spy::Players left = remaining();
    return int(std::count_if(left.begin(), left.end(), [=](long long player) { return roleOf(player) == role; }));
}

int SpyRules::winner() const
{
    using namespace spy;
    if (countLeft(Spy) == 0)
        return Civilian;
    return countLeft(Spy) >= countLeft(Civilian) ? Spy : Unknown;
}

} // namespace server
