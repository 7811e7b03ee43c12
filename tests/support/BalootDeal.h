#pragma once

#include "server/tables/BalootRobot.h"

#include <stdexcept>

/// A deal of Baloot that made-up players play to its end. Throws when something is not as the rules want it.
class BalootDeal {
public:
    explicit BalootDeal(baloot::Referee& referee) : referee_(referee) {}

    void play()
    {
        server::playDeal(referee_);
        checkScore();
    }

private:
    void checkScore() const
    {
        const auto& [first, second] = referee_.getResults();
        const bool isSun = referee_.getContract().isSun(), isKaboot = !first.tricks || !second.tricks;
        check(first.tricks + second.tricks == 8, "tricks are missing");
        check(first.cards + first.lastTrick + second.cards + second.lastTrick == (isSun ? 130 : 162), "points");
        const int all = isKaboot ? (isSun ? 44 : 25) : isSun ? 26 : 16;
        check(first.trickScore + second.trickScore == all, "the score of the tricks");
    }
    static void check(bool condition, const char* what)
    {
        if (!condition)
            throw std::logic_error(what);
    }

    baloot::Referee& referee_;
};
