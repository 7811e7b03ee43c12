#include "app/product/spy/model/Turn.h"

#include "engine/base/Clock.h"

namespace spy {

Turn::Turn(Phase phase, double waited) : phase_(std::move(phase))
{
    if (phase_.seconds > 0)
        end_ = Clock::monotonic() + phase_.seconds - waited;
}

bool Turn::isSame(const Turn& other, const std::function<bool(long long player)>& isHere) const
{
    const auto whoIsHere = [&](std::vector<long long> players) {
        players.erase(std::remove_if(players.begin(), players.end(), [&](long long id) { return !isHere(id); }),
                      players.end());
        return players;
    };
    return phase_.kind == other.phase_.kind &&
           Ballot::areSame(whoIsHere(phase_.players), whoIsHere(other.phase_.players));
}

bool Turn::endsBefore(const Turn& other) const
{
    constexpr double kInexact = 5; // seconds by which two messages may differ about when a turn ends
    return end_ > 0 && other.end_ > end_ + kInexact;
}

void Turn::setLeft(int seconds)
{
    end_ = Clock::monotonic() + seconds;
}

} // namespace spy
