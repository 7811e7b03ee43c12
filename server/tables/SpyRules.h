#pragma once

#include "app/product/spy/model/RoomMessages.h"

namespace server {

class SpyRules {
public:
    /// Deals the roles: one spy, or two among seven and more.
    explicit SpyRules(spy::Players players);

    const spy::Players& players() const { return players_; }
    spy::Players playersOf(int role) const;
    int roleOf(long long player) const { return isSpy(player) ? spy::Spy : spy::Civilian; }

    void remove(long long player);
    bool isIn(long long player) const;
    /// Who plays on, in the order of the seats.
    spy::Players remaining() const;
    int countLeft(int role) const;

    /// The role that has won, going by who is left, or `Unknown` when none has. A spy can also win by naming the
    /// civilians' word, which the table checks.
    int winner() const;

private:
    bool isSpy(long long player) const;

    const spy::Players players_;
    spy::Players spies_;
    spy::Players out_;
};

} // namespace server
