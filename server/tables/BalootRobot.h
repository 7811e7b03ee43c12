#pragma once

#include "app/product/baloot/model/Referee.h"

namespace server {

/// Plays Baloot: chooses for the player whose turn it is, and only what the referee allows.
class BalootRobot {
public:
    explicit BalootRobot(const baloot::Referee& referee) : referee_(referee) {}

    int chooseBid() const;
    int chooseSuit() const;
    /// The level to double to, or 0 to pass.
    int chooseDouble() const;
    /// The mode of a double: baloot::Open or Close, or NoMode when this level has none.
    int chooseMode(int level) const;
    int chooseCard() const;

private:
    const baloot::Cards& hand() const { return referee_.getPlayer(referee_.getTurn()).hand; }
    baloot::Cards handWithFaceUp() const;
    bool isGoodFor(int suit) const;
    bool isPartnerWinning() const;

    const baloot::Referee& referee_;
};

baloot::Cards shuffledCards();
/// Lets made-up players play a deal among themselves, until it has been scored.
void playDeal(baloot::Referee& referee);

} // namespace server
