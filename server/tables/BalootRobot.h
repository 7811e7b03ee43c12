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
    int chooseCard() const;

private:
    const baloot::Cards& hand() const { return referee_.getPlayer(referee_.getTurn()).hand; }
    /// With the card that the buyer gets.
    baloot::Cards handWithFaceUp() const;
    bool isGoodFor(int suit) const;
    bool isPartnerWinning() const;

    const baloot::Referee& referee_;
};

} // namespace server
