#pragma once

#include <algorithm>
#include <map>
#include <vector>

namespace spy {

/// A vote on who is the spy.
struct Ballot {
    std::vector<long long> candidates;
    /// Key: a candidate's id; value: the ids of the accusers.
    std::map<long long, std::vector<long long>> votes;
    /// The player's own id once they have voted; 0 before. The server's tally may not have their vote yet.
    long long voter = 0;
    /// Whether the votes are from before the last reconnection. Then others may have voted since, and the player's vote
    /// may be lost.
    bool isOld = false;

    static bool contains(const std::vector<long long>& players, long long player)
    {
        return std::find(players.begin(), players.end(), player) != players.end();
    }

    static bool areSame(const std::vector<long long>& players, const std::vector<long long>& others)
    {
        return std::is_permutation(players.begin(), players.end(), others.begin(), others.end());
    }

    bool isCandidate(long long player) const { return contains(candidates, player); }
    /// Whether the player with this id may vote. Ask only for players who are still in the game. If only two can be
    /// accused, these two may not vote.
    bool isFor(long long player) const { return candidates.size() > 2 || !isCandidate(player); }
    bool isCounted(long long player) const
    {
        return std::any_of(votes.begin(), votes.end(), [=](const auto& vote) { return contains(vote.second, player); });
    }
    bool hasVoted(long long player) const { return player == voter || isCounted(player); }
    void vote(long long player)
    {
        forgetIfOld();
        voter = player;
    }
    void forgetIfOld()
    {
        if (isOld)
            *this = {candidates, {}};
    }
    /// The candidates with the most votes; all of them if nobody has voted.
    std::vector<long long> getMostAccused() const
    {
        std::vector<long long> accused;
        size_t most = 0;
        for (long long candidate : candidates) {
            const auto found = votes.find(candidate);
            const size_t count = found == votes.end() ? 0 : found->second.size();
            if (count > most)
                accused.clear();
            if (count >= most)
                accused.push_back(candidate);
            most = std::max(most, count);
        }
        return accused;
    }
};

} // namespace spy
