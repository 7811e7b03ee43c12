#pragma once

#include "app/product/spy/model/Ballot.h"

namespace spy {

/// What the players do just now.
struct Phase {
    enum Kind {
        Judging, // nobody has a turn, as when the judge speaks
        Describing,
        Speaking,
        Voting,
        Guessing,
    };
    Kind kind = Judging;
    /// Who describes, speaks or guesses, or can be accused.
    std::vector<long long> players;
    /// The seconds that were left when the server sent the phase; 0 if the phase has no time limit.
    int seconds = 0;

    bool operator==(const Phase& other) const { return kind == other.kind && Ballot::areSame(players, other.players); }
    bool isUnderWay() const { return !(*this == Phase()); }
    bool isFor(Kind what, long long player) const { return kind == what && Ballot::contains(players, player); }
};

} // namespace spy
