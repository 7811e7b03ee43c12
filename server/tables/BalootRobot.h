#pragma once

#include "app/product/baloot/model/Referee.h"

namespace server {

/// How made-up players play Baloot, and the table for whoever has fallen asleep: always for whose turn it is, and only
/// what the referee allows.
class BalootRobot {
public:
    explicit BalootRobot(const baloot::Referee& referee) : referee_(referee) {}

    int chooseBid() const;
    int chooseSuit() const;
    /// The level, or 0.
    int chooseDouble() const;
    /// OPEN or CLOSE, where that level has it.
    int chooseMode(int level) const;
    int chooseCard() const;

private:
    const baloot::Cards& hand() const { return referee_.getPlayer(referee_.getTurn()).hand; }
    /// With the card that the buyer gets.
    baloot::Cards handWithFaceUp() const;
    bool isGoodFor(int suit) const;
    bool isPartnerWinning() const;

    const baloot::Referee& referee_;
};

baloot::Cards shuffledCards();
/// Made-up players play a deal among themselves, until it has been scored. Throws when the rules refuse what one of
/// them wants.
void playDeal(baloot::Referee& referee);

} // namespace server
