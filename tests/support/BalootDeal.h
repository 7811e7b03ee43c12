#pragma once

#include "engine/base/Random.h"
#include "server/tables/BalootRobot.h"

#include <stdexcept>

/// A deal of Baloot that made-up players play to its end. Throws when something is not as the rules want it.
class BalootDeal {
public:
    explicit BalootDeal(baloot::Referee& referee) : referee_(referee), robot_(referee) {}

    void play()
    {
        deal();
        while (referee_.getPhase() != baloot::DealOver && referee_.getPhase() != baloot::GameOver)
            referee_.getPhase() == baloot::Waiting ? deal() : step();
        checkScore();
    }

private:
    void deal()
    {
        baloot::Cards cards = baloot::deck();
        for (int i = int(cards.size()) - 1; i > 0; --i)
            std::swap(cards[size_t(i)], cards[size_t(Random::whole(0, i))]);
        referee_.deal(cards);
    }
    void step()
    {
        switch (referee_.getPhase()) {
        case baloot::ChoosingSuit: {
            const int suit = robot_.chooseSuit();
            check(referee_.mayChoose(suit), "a suit is refused");
            return referee_.choose(suit);
        }
        case baloot::Doubling: {
            const int level = robot_.chooseDouble(), mode = level && referee_.hasModes() ? Random::whole(1, 2) : 0;
            check(referee_.mayDouble(level, mode), "a double is refused");
            return referee_.callDouble(level, mode);
        }
        case baloot::Declaring: return declare();
        case baloot::Playing: {
            const int card = robot_.chooseCard();
            check(referee_.mayPlay(card), "a card is refused");
            referee_.play(card);
            return;
        }
        default: {
            const int bid = robot_.chooseBid();
            check(referee_.mayBid(bid), "a bid is refused");
            referee_.bid(bid);
        }
        }
    }
    void declare()
    {
        for (int seat = 1; seat <= 4; ++seat) {
            const bool isSun = referee_.getContract().isSun();
            const baloot::Projects projects = baloot::bestOf(referee_.getPlayer(seat).choices, isSun);
            check(referee_.mayDeclare(seat, projects), "projects are refused");
            referee_.declare(seat, projects);
        }
        referee_.endDeclaring();
    }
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
    const server::BalootRobot robot_;
};
